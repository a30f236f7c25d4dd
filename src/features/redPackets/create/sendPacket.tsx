import { coinLabel, shownSum } from '@/data/assets/display';
import type { Action, Refusal } from '@/data/sending';
import type { Decimal } from '@/lib/decimal';
import { isLargePacket, type PacketKind } from '@/lib/redPackets';
import { reasonOf, serverNowMs } from '@/net/http';
import { currentSession, isCurrent } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { proveFor } from '@/views/security/verification';
import { type Placed, sendAndTell, tellGravely } from '@/views/sending';
import { findSentPacket, packetsLike } from '../packets.lookUp';
import { type CreatedPacket, KIND_CODES, keyOfSent, readCreatedPacket } from '../RedPacket';

/** By this `useIsSending` tells that one is leaving: those of other coins don't wait for it. */
export const packetKey = (coin: string) => `redPacket ${coin}`;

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

const asksToConfirm = ({ code, message }: Pick<Refusal, 'code' | 'message'>) =>
  code === 'LARGE_PACKET_CONFIRMATION_REQUIRED' ||
  (message.includes('500') && message.includes('确认'));

function confirmLarge({ count, taken, ...order }: PacketOrder) {
  const { amount, coin } = shownSum({ ...order, amount: taken });
  return confirm({
    title: l10nTranslate('home_redpackLargeConfirmTitle'),
    content: (
      <div className="space-y-3 text-center">
        <p>{l10nTranslate('home_redpackLargeConfirmContent')}</p>
        <p className="font-semibold text-16 text-primary tabular-nums">
          <bdi>{`${amount} ${coin}`}</bdi>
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
}

const marksOf = ({ coin, taken, count, kind }: PacketOrder) => ({
  coin,
  taken: String(taken),
  count,
  kind,
});

const findPacket = (order: PacketOrder) =>
  findSentPacket({ ...marksOf(order), shown: order.greeting.trim() });

/** As long as a lost answer is looked for. */
const A_WHILE_MS = 120_000;

type SentOrder =
  | { readonly kind: 'sent'; readonly packet: CreatedPacket | null }
  | { readonly kind: 'inDoubt' }
  | { readonly kind: 'notSent' };

/** What can be passed on of a packet that has been made. Without its record only the user can look it up. */
async function createdPacket(
  marks: ReturnType<typeof marksOf>,
  { data, found }: Placed<CreatedPacket>,
): Promise<CreatedPacket | null> {
  if (data?.passphrase) return { ...data, amount: data.amount ?? marks.taken };
  if (!found) return null;
  const time = {
    start: new Date(serverNowMs() - A_WHILE_MS),
    end: new Date(serverNowMs() + A_WHILE_MS),
  };
  const packets = await packetsLike(marks, time).catch(() => []);
  const packet = packets.find((one) => found.includes(String(keyOfSent(one))));
  return packet?.passphrase ? packet : null;
}

/** Sends a packet once, after all questions. */
export async function sendPacket(order: PacketOrder, isConfirmed = false): Promise<SentOrder> {
  const session = currentSession();
  const isHere = watchPlace();
  const confirmAndSend = async (): Promise<SentOrder> =>
    (await confirmLarge(order)) && isCurrent(session)
      ? sendPacket(order, true)
      : { kind: 'notSent' };
  if (!isConfirmed && isLargePacket(order.worth)) return confirmAndSend();

  const { coin, amount, count, kind, greeting } = order;
  let created: ReturnType<typeof createdPacket> | undefined;
  const action: Action<CreatedPacket> = {
    key: packetKey(coin),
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
    find: findPacket(order),
  };
  const isFinal = (refusal: Refusal) => !isConfirmed && asksToConfirm(refusal);
  const refused = l10nTranslate('common_networkError');
  let mustConfirm = false;
  const outcome = await sendAndTell(
    { ...action, proof: proveFor('redPacket') },
    {
      isFinal,
      refused,
      onRefused(refusal) {
        mustConfirm = isFinal(refusal) && isHere();
        return mustConfirm || tellGravely(action, reasonOf(refusal, refused), { isHere: isHere() });
      },
      async onPlaced(placed, { sayByName }) {
        created = createdPacket(marksOf(order), placed);
        await created;
        const name = { coin: coinLabel(coin) };
        // Who is still there sees the packet.
        if (!isHere()) sayByName(l10nTranslate('home_redpackCreateSuccessTitle', name), 'success');
      },
    },
  );
  if (mustConfirm) return confirmAndSend();
  if (outcome?.kind === 'unknown') return { kind: 'inDoubt' };
  if (outcome?.kind !== 'placed') return { kind: 'notSent' };
  return { kind: 'sent', packet: (await created) ?? null };
}
