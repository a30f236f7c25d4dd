import { decimalZeroIfMissing, record, textOrEmpty } from '@/lib/read';
import { l10nTranslate } from '@/texts';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { sendAndShowOutcome } from '@/views/sending';
import { claimedShareLookUp, fetchClaimedShare } from '../packets.lookUp';
import type { PacketPreview } from '../queries';

const readClaimedShare = record({
  coinSymbol: textOrEmpty,
  amount: decimalZeroIfMissing,
});

export type ClaimedShare = ReturnType<typeof readClaimedShare>;

/** Key of the action. Only claims of the same packet wait for each other. */
export const claimActionKey = (passphrase: string) => `redPacketClaim ${passphrase}`;

/**
 * Claims a share of the packet. Returns null if the exchange refuses it, or if the outcome is
 * unknown, after notifying the user.
 */
export async function sendClaim(
  passphrase: string,
  { creatorName }: PacketPreview,
): Promise<ClaimedShare | null> {
  const isStillHere = createStillHereCheck();
  let share: Promise<ClaimedShare | undefined> | undefined;
  const outcome = await sendAndShowOutcome(
    {
      key: claimActionKey(passphrase),
      path: '/spot/api/red_packet/claim',
      body: { passphrase },
      read: readClaimedShare,
      lookUp: claimedShareLookUp({ passphrase, shown: creatorName }),
      // A repeated claim is harmless, as each user gets only one share. If the user had to wait,
      // others could take the last shares.
      mayRepeat: true,
    },
    {
      refused: l10nTranslate('common_networkError'),
      async onPlaced({ data }, { showMessageWithTitle }) {
        share = data ? Promise.resolve(data) : fetchClaimedShare(passphrase).catch(() => undefined);
        await share;
        // If the user hasn't left the page, a dialog shows the share.
        if (isStillHere()) return;
        showMessageWithTitle(l10nTranslate('home_redpackPreviewClaimSuccessFooter'), 'success');
      },
    },
  );
  if (outcome?.kind !== 'placed') return null;
  return (await share) ?? { coinSymbol: '', amount: null };
}
