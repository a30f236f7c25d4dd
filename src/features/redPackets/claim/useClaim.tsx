import { useQueryClient } from '@tanstack/react-query';
import { reasonOf, responseIsSuccess } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { showToast } from '@/ui-kit/Toast/showToast';
import { passGate } from '../passGate';
import { type PacketPreview, requestPreview } from '../queries';
import { useReload } from '../useReload';
import { ClaimedDialog } from './ClaimedDialog';
import { PreviewDialog } from './PreviewDialog';
import { type Claimed, sendClaim } from './sendClaim';

/** Shows whose packet a passphrase opens, and opens it. */
export function useClaim() {
  const client = useQueryClient();
  const reload = useReload();
  const { isBusy, run } = useBusy();

  async function open(passphrase: string, preview: PacketPreview) {
    const claimed = await openOverlay<Claimed>(({ close, ...modal }) => (
      <PreviewDialog
        {...modal}
        passphrase={passphrase}
        preview={preview}
        onClaim={async () => {
          const isHere = watchPlace();
          const result = await sendClaim(passphrase, preview);
          reload();
          if (result && isHere()) close(result);
          else if (result) modal.onClose();
        }}
      />
    ));
    if (!claimed) return;
    await openOverlay<void>(({ close, ...modal }) => (
      <ClaimedDialog {...modal} claimed={claimed} />
    ));
  }

  async function look(passphrase: string) {
    if (!(await passGate(client))) return;
    const answer = await whileLoading(requestPreview(passphrase));
    if (!responseIsSuccess(answer) || !answer.data) {
      showToast(reasonOf(answer, l10nTranslate('common_networkError')));
    } else if (answer.data.alreadyClaimed) {
      showToast(l10nTranslate('home_redpackClaimDuplicateToast'));
    } else await open(passphrase, answer.data);
  }

  return {
    isBusy,
    claim(passphrase: string) {
      if (passphrase) void run(() => look(passphrase));
    },
  };
}
