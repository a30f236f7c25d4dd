/*
 * Describes an approved operation so that it can be named in messages and looked for in the user's
 * records. `approvedOperationLookUp` chooses between two definitions: withdrawals and internal
 * payments are searched for among the payments, while red packets have no search and only a page
 * of records to open.
 */
import { formatAmountAndCoin } from '@/data/assets/display';
import { fetchPayments, openPaymentsPage } from '@/data/records/payments';
import { defineLookUp, isCreatedWithin } from '@/data/sending';
import { SECOND } from '@/lib/dates';
import { isSameAmount } from '@/lib/decimal';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { type Operation, RED_PACKET, WITHDRAWAL } from './Operation';

interface ApprovedPayment {
  readonly channel: 'chain' | 'internal';
  readonly coin: string;
  readonly amount: string;
}

const approvedPaymentLookUp = defineLookUp('approvedPayment', {
  // Taking `channel` out leaves the coin and the amount, which is what the formatter gets.
  title: ({ channel, ...sum }: ApprovedPayment) =>
    l10nTranslate(
      channel === 'chain' ? 'sending_withdrawal' : 'sending_payment',
      formatAmountAndCoin(sum),
    ),
  openRecords: ({ channel }) => openPaymentsPage('withdraw', channel),
  successText: () => l10nTranslate('assets_withdrawSubmitted'),
  /** Finds withdrawals by channel, coin, amount and time. */
  async find({ channel, coin, amount }, time) {
    const items = await fetchPayments({ direction: 'withdraw', channel, coin, ...time });
    // `createdAtTime` is in seconds and is converted before the comparison. A record without a
    // time counts as created in 1970, so it doesn't match a recent period.
    return items
      .filter(({ createdAtTime }) => isCreatedWithin(time, (createdAtTime ?? 0) * SECOND))
      .filter((payment) => isSameAmount(payment.amount, amount))
      .map(({ id }) => id);
  },
});

const approvedRedPacketLookUp = defineLookUp('approvedPacket', {
  title: (sum: Omit<ApprovedPayment, 'channel'>) =>
    l10nTranslate('sending_redPacket', formatAmountAndCoin(sum)),
  find: null,
  openRecords: () => push('/redpackRecordsScreen', { initialIndex: 1 }),
});

export function approvedOperationLookUp({ operationType, symbol, amount }: Operation) {
  // Both look-ups need a string as the coin, so a missing symbol becomes an empty one.
  const sum = { coin: symbol ?? '', amount: String(amount) };
  if (operationType === RED_PACKET) return approvedRedPacketLookUp(sum);
  return approvedPaymentLookUp({
    ...sum,
    channel: operationType === WITHDRAWAL ? 'chain' : 'internal',
  });
}
