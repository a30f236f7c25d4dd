import { findCoin } from '@/data/markets';
import type { Action, Outcome } from '@/data/sending';
import { type Decimal, toDecimalOrZero } from '@/lib/decimal';
import { isLargePacket, type PacketKind } from '@/lib/redPackets';
import { push } from '@/navigation';
import { serverNowMs } from '@/net/http';
import { currentSession, isCurrent } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { proveAndSend } from '@/views/security/verification';
import { fetchSent } from '../queries';
import { type CreatedPacket, KIND_CODES, readCreatedPacket } from '../RedPacket';

/** By this `useIsSending` tells that one is leaving. */
export const SENDING = 'redPacket';

/** What stood on the screen at the tap: nothing of it changes any more. */
export interface PacketOrder {
  readonly coin: string;
  readonly amount: string;
  readonly count: number;
  readonly kind: PacketKind;
  readonly greeting: string;
  /** In USDT. */
  readonly worth: Decimal;
  /** What leaves the account. */
  readonly taken: Decimal;
}

type Refusal = Extract<Outcome, { kind: 'refused' }>;

const asksToConfirm = ({ code, message }: Pick<Refusal, 'code' | 'message'>) =>
  code === 'LARGE_PACKET_CONFIRMATION_REQUIRED' ||
  (message.includes('500') && message.includes('确认'));

const confirmLarge = ({ amount, coin, count }: PacketOrder) =>
  confirm({
    title: l10nTranslate('home_redpackLargeConfirmTitle'),
    content: (
      <div className="space-y-3 text-center">
        <p>{l10nTranslate('home_redpackLargeConfirmContent')}</p>
        <p className="font-semibold text-16 text-primary tabular-nums">
          <bdi>{`${amount} ${findCoin(coin)?.showName || coin}`}</bdi>
          {` · ${l10nTranslate('home_redpackShares', { count })}`}
        </p>
      </div>
    ),
    confirmText: l10nTranslate('home_redpackConfirmIssue'),
    cancelText: l10nTranslate('common_cancel'),
    buttonLayout: 'horizontal',
    showClose: true,
    closesOnTapOutside: false,
  });

const A_WHILE = 60_000;

async function findSent(order: PacketOrder, since: number) {
  const { items } = await fetchSent({ coin: order.coin, kind: KIND_CODES[order.kind] });
  return items.filter(
    ({ createTimestamp, amount, count }) =>
      createTimestamp >= since && count === order.count && toDecimalOrZero(amount).eq(order.taken),
  );
}

type SentOrder =
  | { readonly kind: 'sent'; readonly packet: CreatedPacket | null }
  | { readonly kind: 'inDoubt' }
  | { readonly kind: 'notSent' };

const openRecords = () => push('/redpackRecordsScreen', { initialIndex: 1 });

/** Sends a packet once, after all questions. Without its record only the user can look it up. */
export async function sendPacket(order: PacketOrder, isConfirmed = false): Promise<SentOrder> {
  const session = currentSession();
  const confirmAndSend = async (): Promise<SentOrder> =>
    (await confirmLarge(order)) && isCurrent(session)
      ? sendPacket(order, true)
      : { kind: 'notSent' };
  if (!isConfirmed && isLargePacket(order.worth)) return confirmAndSend();

  const { coin, amount, count, kind, greeting } = order;
  let found: CreatedPacket | undefined;
  const action: Action<CreatedPacket> = {
    key: SENDING,
    path: '/spot/api/red_packet/create',
    body: {
      coinSymbol: coin,
      amount,
      count,
      packetType: KIND_CODES[kind],
      ...(greeting.trim() && { greeting: greeting.trim() }),
      ...(isConfirmed && { largeAmountConfirmed: true }),
    },
    read: readCreatedPacket,
    // Records tell no more than this.
    alike: `${order.taken} ${coin} ${count} ${kind}`,
    async find(since) {
      const packets = await findSent(order, since);
      found = packets[0];
      return packets.map(({ packetId }) => packetId);
    },
  };
  const isFinal = (refusal: Refusal) => !isConfirmed && asksToConfirm(refusal);
  const outcome = await proveAndSend('redPacket', action, { openRecords, isFinal });
  if (outcome?.kind === 'refused' && isFinal(outcome)) return confirmAndSend();
  if (outcome?.kind === 'unknown') return { kind: 'inDoubt' };
  if (outcome?.kind !== 'placed') return { kind: 'notSent' };
  const known = outcome.data ?? found;
  if (known) return { kind: 'sent', packet: known };
  const [latest = null] = await findSent(order, serverNowMs() - A_WHILE).catch(() => []);
  return { kind: 'sent', packet: latest };
}
