/*
 * Renders one received share as a card: the sender on top, then the amount, the claim time and the
 * passphrase. It loads no records itself; everything but the coin's label comes from the packet it
 * is given.
 */
import { useCoinLabel } from '@/data/assets/display';
import { formatDate } from '@/lib/dates';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { nameText } from '../packetTexts';
import { packetTime, type ReceivedPacket } from '../RedPacket';

/** A share that the user has claimed of a packet. */
export function ReceivedCard({ packet }: { readonly packet: ReceivedPacket }) {
  const t = useText();
  const { senderName, senderIsSelf, coinSymbol, amount, claimTime, claimTimestamp } = packet;
  const unit = useCoinLabel(coinSymbol);
  // A null amount passes `false` as the value, so no sign or unit appears without a number. The
  // check is against null and not for truthiness, so a zero amount is still displayed. The
  // passphrase may wrap, as it can be too long for one line.
  return (
    <article className="space-y-3 border-b px-4 py-4">
      <header className="flex items-center gap-3">
        <Avatar source={null} name={senderName} size={32} />
        <div className="min-w-0">
          <p className="text-11 text-secondary">{t('home_redpackSenderLabel')}</p>
          <h3 className="truncate font-bold text-14">{nameText(senderName, senderIsSelf)}</h3>
        </div>
      </header>
      <div className="space-y-2">
        <LabelledValue
          label={t('home_redpackAmountReceived')}
          value={
            amount !== null && `+${formatDecimal(amount, undefined, { trimZeros: true })} ${unit}`
          }
          valueClassName="text-rise"
        />
        <LabelledValue
          label={t('home_redpackClaimTime')}
          value={formatDate(packetTime(claimTime, claimTimestamp))}
        />
        <LabelledValue wraps label={t('home_redpackPassphraseLabel')} value={packet.passphrase} />
      </div>
    </article>
  );
}
