import { type FundStatus, isOnItsWay, WITHDRAWAL_STATUSES } from '@/data/records/funds';
import { decimalOrNull, idOrEmpty, integerOrNull, record, textOrEmpty } from '@/lib/read';

const readFields = record({
  /** Deposits may have none. */
  id: idOrEmpty,
  symbol: textOrEmpty,
  /** 1 on chain, 2 between users. */
  type: textOrEmpty,
  /** Without a sign, and without the fee. A notification may not tell it. */
  amount: decimalOrNull,
  fee: decimalOrNull,
  status: integerOrNull,
  /** In the exchange's own words. */
  status_text: textOrEmpty,
  statusText: textOrEmpty,
  /** In seconds. */
  createdAtTime: integerOrNull,
  /** The same as a text to show, which may come alone. */
  createdAt: textOrEmpty,
  addressTo: textOrEmpty,
  memo: textOrEmpty,
  txid: textOrEmpty,
  /** How many confirmations there are of those needed, as a text to show. */
  confirmDesc: textOrEmpty,
  displayChainName: textOrEmpty,
  remark: textOrEmpty,
  fromUid: textOrEmpty,
  fromNickname: textOrEmpty,
  toUid: textOrEmpty,
  toUidName: textOrEmpty,
});

/** A deposit or a withdrawal, on chain or between users, under the exchange's own names. */
export type Payment = ReturnType<typeof readFields>;

/** What one page hands to another, or a notification brings, is read in the same way. */
export const readPayment = (value: unknown): Payment => readFields(value);

/** Null while nobody knows, and for a stage that the app doesn't: that isn't "done". */
export const paymentStatus = ({ status }: Payment): FundStatus | null =>
  WITHDRAWAL_STATUSES[status ?? -1] ?? null;

export const isUnderWay = (payment: Payment): boolean => isOnItsWay(paymentStatus(payment));

/** For who looks for it again: one without an id is known by all that stays as it is. */
export const paymentId = ({ id, symbol, amount, createdAtTime, txid, ...rest }: Payment): string =>
  id || [symbol, amount, createdAtTime, txid, rest.fromUid, rest.toUid].join(' ');
