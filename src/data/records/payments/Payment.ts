import { type FundStatus, isUnfinishedFundStatus, WITHDRAWAL_STATUSES } from '@/data/records/funds';
import { decimalOrNull, idOrEmpty, integerOrNull, record, textOrEmpty } from '@/lib/read';

const readFields = record({
  /** Empty for some deposits. */
  id: idOrEmpty,
  symbol: textOrEmpty,
  /** "1" for on-chain payments, "2" for payments between users. */
  type: textOrEmpty,
  /** Never negative, and without the fee. Null if a notification doesn't contain it. */
  amount: decimalOrNull,
  fee: decimalOrNull,
  status: integerOrNull,
  /** Status as displayed, in the exchange's own words. It has either of these two names. */
  status_text: textOrEmpty,
  statusText: textOrEmpty,
  /** Seconds. */
  createdAtTime: integerOrNull,
  /** Same time as displayable text. Some payments have only this one. */
  createdAt: textOrEmpty,
  addressTo: textOrEmpty,
  memo: textOrEmpty,
  txid: textOrEmpty,
  /** Number of confirmations received and required, as displayable text. */
  confirmDesc: textOrEmpty,
  displayChainName: textOrEmpty,
  remark: textOrEmpty,
  fromUid: textOrEmpty,
  fromNickname: textOrEmpty,
  toUid: textOrEmpty,
  toUidName: textOrEmpty,
});

/** Deposit or withdrawal, on chain or between users, with the exchange's own field names. */
export type Payment = ReturnType<typeof readFields>;

/** Also reads payments that a notification or another page passes on. */
export const readPayment = (value: unknown): Payment => readFields(value);

/**
 * Null if the status is missing or unknown to this version of the app. Neither means that the
 * payment is completed.
 */
export const paymentStatus = ({ status }: Payment): FundStatus | null =>
  WITHDRAWAL_STATUSES[status ?? -1] ?? null;

export const isUnfinishedPayment = (payment: Payment): boolean =>
  isUnfinishedFundStatus(paymentStatus(payment));

/**
 * Returns a key that finds the payment again after a reload. A payment without an ID is identified
 * by the fields that never change.
 */
export const paymentId = ({ id, symbol, amount, createdAtTime, txid, ...rest }: Payment): string =>
  id || [symbol, amount, createdAtTime, txid, rest.fromUid, rest.toUid].join(' ');
