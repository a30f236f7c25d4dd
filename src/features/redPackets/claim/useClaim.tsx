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
import { type ClaimedShare, sendClaim } from './sendClaim';

/**
 * Returns `claim()`, which shows the packet that belongs to a passphrase and lets the user claim a
 * share.
 */
export function useClaim() {
  const client = useQueryClient();
  const reload = useReloadPackets();
  const { isBusy, run } = useBusy();

  async function openPacket(passphrase: string, preview: PacketPreview) {
    const share = await openOverlay<ClaimedShare>(({ close, ...control }) => (
      <PreviewDialog
        {...control}
        passphrase={passphrase}
        preview={preview}
        onClaim={async () => {
          const isStillHere = createStillHereCheck();
          const result = await sendClaim(passphrase, preview);
          reload();
          if (result && isStillHere()) close(result);
          // The user has left the page, and a message has shown the result.
          else if (result) control.onClose();
        }}
      />
    ));
    if (!share) return;
    await openOverlay<void>(({ close, ...control }) => (
      <ClaimedDialog {...control} share={share} />
    ));
  }

  async function showPreview(passphrase: string) {
    if (!(await ensureCanUsePackets(client))) return;
    const response = await blockPageWhile(requestPreview(passphrase));
    if (!responseIsSuccess(response) || !response.data) {
      showToast(failureMessageOf(response, l10nTranslate('common_networkError')));
    } else if (response.data.alreadyClaimed) {
      showToast(l10nTranslate('home_redpackClaimDuplicateToast'));
    } else await openPacket(passphrase, response.data);
  }

  return {
    isBusy,
    claim(passphrase: string) {
      if (passphrase) void run(() => showPreview(passphrase));
    },
  };
}
