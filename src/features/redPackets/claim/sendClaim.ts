import { decimalOrZero, record, textOrEmpty } from '@/lib/read';
import { l10nTranslate } from '@/texts';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { sendAndTell } from '@/views/sending';
import { findShare, shareOf } from '../packets.lookUp';
import type { PacketPreview } from '../queries';

const readClaimed = record({
  coinSymbol: textOrEmpty,
  amount: decimalOrZero,
});

export type Claimed = ReturnType<typeof readClaimed>;

/** What holds up another claim of the same packet, and of no other. */
export const claimKey = (passphrase: string) => `redPacketClaim ${passphrase}`;

/** Takes a share, once. Null when none has come, or nobody knows: the user has been told. */
export async function sendClaim(
  passphrase: string,
  { creatorName }: PacketPreview,
): Promise<Claimed | null> {
  const isHere = watchPlace();
  let claimed: Promise<Claimed | undefined> | undefined;
  const outcome = await sendAndTell(
    {
      key: claimKey(passphrase),
      path: '/spot/api/red_packet/claim',
      body: { passphrase },
      read: readClaimed,
      find: findShare({ passphrase, shown: creatorName }),
      // Nobody gets a second share, and others are quick.
      mayRepeat: true,
    },
    {
      refused: l10nTranslate('common_networkError'),
      async onPlaced({ data }, { sayByName }) {
        claimed = data ? Promise.resolve(data) : shareOf(passphrase).catch(() => undefined);
        await claimed;
        // Who is still there sees his share.
        if (isHere()) return;
        sayByName(l10nTranslate('home_redpackPreviewClaimSuccessFooter'), 'success');
      },
    },
  );
  if (outcome?.kind !== 'placed') return null;
  return (await claimed) ?? { coinSymbol: '', amount: null };
}
