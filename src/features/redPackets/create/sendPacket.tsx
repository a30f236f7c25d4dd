import { coinLabel, formatAmountAndCoin } from '@/data/assets/display';
import type { Action, Refusal } from '@/data/sending';
import type { Decimal } from '@/lib/decimal';
import { isLargePacket, type PacketKind } from '@/lib/redPackets';
import { failureMessageOf, serverNowMs } from '@/net/http';
import { currentSession, isCurrentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { verifyForAction } from '@/views/security/verification';
import { type PlacedOutcome, sendAndShowOutcome, showRefusalDialog } from '@/views/sending';
import { fetchMatchingPackets, sentPacketLookUp } from '../packets.lookUp';
import { type CreatedPacket, KIND_CODES, keyOfSent, readCreatedPacket } from '../RedPacket';

/**
 * Key of the action, also for `useIsSending`. Packets of different coins don't wait for each other.
 */
export const packetActionKey = (coin: string) => `redPacket ${coin}`;

/**
 * The packet as displayed when the user tapped the button. It stays the same while they confirm and
 * verify it.
 */
export interface NewPacket {
  readonly coin: string;
  readonly amount: string;
  readonly count: number;
  readonly kind: PacketKind;
  readonly greeting: string;
  /** Value in USDT. */
  readonly usdtValue: Decimal;
  /** Total amount that is deducted from the account. */
  readonly deductedAmount: Decimal;
}

/**
 * Returns whether the exchange has refused the packet only because it is large. If it sends no such
 * code, the message says that packets above 500 USDT must be confirmed ("确认").
 */
const requiresConfirmation = ({ code, message }: Pick<Refusal, 'code' | 'message'>) =>
  code === 'LARGE_PACKET_CONFIRMATION_REQUIRED' ||
  (message.includes('500') && message.includes('确认'));

function confirmLarge({ count, deductedAmount, ...newPacket }: NewPacket) {
  const { amount, coin } = formatAmountAndCoin({ ...newPacket, amount: deductedAmount });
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

const searchCriteriaOf = ({ coin, deductedAmount, count, kind }: NewPacket) => ({
  coin,
  taken: String(deductedAmount),
  count,
  kind,
});

const lookUpOf = (newPacket: NewPacket) =>
  sentPacketLookUp({ ...searchCriteriaOf(newPacket), shown: newPacket.greeting.trim() });

/**
 * How far from the current time the packet's record may be. Longer than the search for a missing
 * response takes.
 */
const SEARCH_RANGE_MS = 120_000;

type SendResult =
  | { readonly kind: 'sent'; readonly packet: CreatedPacket | null }
  | { readonly kind: 'unknown' }
  | { readonly kind: 'notSent' };

/**
 * Returns the data for sharing the new packet. If the response was missing, loads it from the
 * records. Returns null if that fails: the records are then displayed instead.
 */
async function loadCreatedPacket(
  criteria: ReturnType<typeof searchCriteriaOf>,
  { data, found }: PlacedOutcome<CreatedPacket>,
): Promise<CreatedPacket | null> {
  if (data?.passphrase) return { ...data, amount: data.amount ?? criteria.taken };
  if (!found) return null;
  const time = {
    start: new Date(serverNowMs() - SEARCH_RANGE_MS),
    end: new Date(serverNowMs() + SEARCH_RANGE_MS),
  };
  const packets = await fetchMatchingPackets(criteria, time).catch(() => []);
  const packet = packets.find((record) => found.includes(String(keyOfSent(record))));
  return packet?.passphrase ? packet : null;
}

/**
 * Sends a packet. If it is large by its value, or the exchange says so, the user must confirm it
 * first.
 */
export async function sendPacket(
  newPacket: NewPacket,
  { isConfirmed = false } = {},
): Promise<SendResult> {
  const session = currentSession();
  const isStillHere = createStillHereCheck();
  const confirmAndSend = async (): Promise<SendResult> =>
    (await confirmLarge(newPacket)) && isCurrentSession(session)
      ? sendPacket(newPacket, { isConfirmed: true })
      : { kind: 'notSent' };
  if (!isConfirmed && isLargePacket(newPacket.usdtValue)) return confirmAndSend();

  const { coin, amount, count, kind, greeting } = newPacket;
  let created: ReturnType<typeof loadCreatedPacket> | undefined;
  const action: Action<CreatedPacket> = {
    key: packetActionKey(coin),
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
    lookUp: lookUpOf(newPacket),
  };
  /** Whether the user has to confirm the packet: another verification code wouldn't help. */
  const isFinal = (refusal: Refusal) => !isConfirmed && requiresConfirmation(refusal);
  const refused = l10nTranslate('common_networkError');
  let mustConfirm = false;
  const outcome = await sendAndShowOutcome(
    { ...action, verification: verifyForAction('redPacket') },
    {
      isFinal,
      refused,
      onRefused(refusal) {
        mustConfirm = isFinal(refusal) && isStillHere();
        return (
          mustConfirm ||
          showRefusalDialog(action, failureMessageOf(refusal, refused), {
            isStillHere: isStillHere(),
          })
        );
      },
      async onPlaced(placed, { showMessageWithTitle }) {
        created = loadCreatedPacket(searchCriteriaOf(newPacket), placed);
        await created;
        const name = { coin: coinLabel(coin) };
        // If the user hasn't left the page, a dialog shows the packet.
        if (!isStillHere())
          showMessageWithTitle(l10nTranslate('home_redpackCreateSuccessTitle', name), 'success');
      },
    },
  );
  if (mustConfirm) return confirmAndSend();
  if (outcome?.kind === 'unknown') return { kind: 'unknown' };
  if (outcome?.kind !== 'placed') return { kind: 'notSent' };
  return { kind: 'sent', packet: (await created) ?? null };
}
