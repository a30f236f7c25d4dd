import { useQueryClient } from '@tanstack/react-query';
import { failureMessageOf, responseIsSuccess } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { openOverlay } from '@/ui-kit/overlays/openOverlay';
import { showToast } from '@/ui-kit/Toast/showToast';
import { ensureCanUsePackets } from '../ensureCanUsePackets';
import { type PacketPreview, requestPreview } from '../queries';
import { useReloadPackets } from '../useReloadPackets';
import { ClaimedDialog } from './ClaimedDialog';
import { PreviewDialog } from './PreviewDialog';
import { type Claimed, sendClaim } from './sendClaim';

/**
 * Returns `claim()`, which shows the packet that belongs to a passphrase and lets the user claim a
 * share.
 */
export function useClaim() {
  const client = useQueryClient();
  const reload = useReloadPackets();
  const { isBusy, run } = useBusy();

  async function open(passphrase: string, preview: PacketPreview) {
    const claimed = await openOverlay<Claimed>(({ close, ...modal }) => (
      <PreviewDialog
        {...modal}
        passphrase={passphrase}
        preview={preview}
        onClaim={async () => {
          const isHere = createStillHereCheck();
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
    if (!(await ensureCanUsePackets(client))) return;
    const answer = await blockPageWhile(requestPreview(passphrase));
    if (!responseIsSuccess(answer) || !answer.data) {
      showToast(failureMessageOf(answer, l10nTranslate('common_networkError')));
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
