/*
 * Renders one sent packet as a card with its tags, state, amounts, sharing buttons and list of
 * claims. The state is derived from the packet and the server's clock, and it decides the tag,
 * whether the refund time appears and, together with `status`, whether the packet can be shared.
 * The coin's label is looked up once and used for the tag, the amounts and the claims.
 */
import { Download, Link } from 'lucide-react';
import { useCoinLabel } from '@/data/assets/display';
import { formatDate } from '@/lib/dates';
import { formatDecimal } from '@/lib/numbers';
import { serverNowMs } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { copyAndConfirm } from '@/ui-kit/copyAndConfirm';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { Tag } from '@/ui-kit/Tag/Tag';
import { usePosterActions } from '@/views/posters';
import { kindText, STATE_DISPLAYS } from '../packetTexts';
import { packetTime, type SentPacket, stateOf } from '../RedPacket';
import { PacketPoster } from '../share/PacketPoster';
import { packetLinkOf } from '../share/packetLinkOf';
import { ClaimList } from './ClaimList';

/** `status` of a packet that can be claimed. For an unknown status, `statusText` is displayed. */
const CLAIMABLE = 0;

/**
 * A packet that the user has sent: its state, its claims, and buttons to share it while it can be
 * claimed.
 */
export function SentCard({ packet }: { readonly packet: SentPacket }) {
  const t = useText();
  const { passphrase, coinSymbol, createTime, createTimestamp } = packet;
  const unit = useCoinLabel(coinSymbol);
  // Calculated on each render from the server's time, not the device's, so a wrong clock on the
  // device doesn't change the state. Nothing here sets a timer: a packet whose time runs out
  // changes its tag with the next render.
  const state = stateOf(packet, serverNowMs());
  const [stateText, tone] = STATE_DISPLAYS[state];
  const kind = kindText(packet);
  // Null means that the amount isn't known and gives `--`, which keeps it apart from a real zero.
  const amountText = (amount: string | null) =>
    amount === null ? '--' : `${formatDecimal(amount, undefined, { trimZeros: true })} ${unit}`;
  // The exchange's `statusText` replaces the tag's text only if the state is `inProgress` but
  // `status` isn't 0; with an empty `statusText`, the translated state is shown after all. The
  // sharing buttons need three things: a passphrase, the state `inProgress` and status 0. A packet
  // with an unknown status therefore shows its text but offers no link or image.
  return (
    <article className="space-y-3 border-b px-4 py-4">
      <header className="space-y-2">
        <p className="flex flex-wrap gap-1.5">
          <Tag tone="danger">{t('home_redpackCoinTag', { coin: unit })}</Tag>
          {kind && <Tag tone="danger">{kind}</Tag>}
        </p>
        <div className="flex items-center gap-3">
          <h3 className="wrap-anywhere min-w-0 flex-1 font-bold text-14">
            {t('home_redpackPassphraseTitle', { code: passphrase || '--' })}
          </h3>
          <Tag tone={tone}>
            {state === 'inProgress' && packet.status !== CLAIMABLE && packet.statusText
              ? packet.statusText
              : t(stateText)}
          </Tag>
        </div>
      </header>
      <div className="space-y-2">
        <LabelledValue
          label={t('home_redpackSendTime')}
          value={formatDate(packetTime(createTime, createTimestamp))}
        />
        <LabelledValue
          label={t('home_redpackTotalSent')}
          value={packet.amount && `+${amountText(packet.amount)}`}
          valueClassName="text-rise"
        />
        <LabelledValue
          label={t('home_redpackClaimedAmount')}
          value={amountText(packet.claimedAmount)}
        />
        <LabelledValue
          label={t('home_redpackRefundedAmount')}
          value={amountText(packet.refundedAmount)}
        />
        {state === 'refunded' && (
          <LabelledValue
            label={t('home_redpackRefundTime')}
            value={formatDate(packetTime(packet.refundTime, packet.refundTimestamp))}
          />
        )}
      </div>
      {passphrase && state === 'inProgress' && packet.status === CLAIMABLE && (
        <ShareButtons packet={packet} />
      )}
      <ClaimList packet={packet} unit={unit} />
    </article>
  );
}

/**
 * A component of its own, so that the poster and its hook exist only for packets that can be
 * shared, not for each card in a long list.
 */
function ShareButtons({ packet }: { readonly packet: SentPacket }) {
  const t = useText();
  // `save` works on the element behind `posterRef`, so `PacketPoster` has to be rendered along
  // with the buttons. Nothing needs to happen afterwards, hence the empty `onDone`.
  const { posterRef, save } = usePosterActions({ fileName: 'red-packet.png', onDone: () => {} });
  return (
    <div className="flex gap-3">
      <Button
        kind="tonal"
        size="small"
        icon={Link}
        label={t('home_redpackCopyLink')}
        onClick={() => void copyAndConfirm(packetLinkOf(packet.passphrase))}
        className="flex-1 basis-0"
      />
      <Button
        kind="tonal"
        size="small"
        icon={Download}
        label={t('home_redpackDownloadImage')}
        onClick={() => void save()}
        className="flex-1 basis-0"
      />
      <PacketPoster ref={posterRef} packet={packet} />
    </div>
  );
}
