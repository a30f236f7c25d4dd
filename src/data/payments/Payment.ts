import { type FundStatus, WITHDRAWAL_STATUSES } from '@/data/fundRecords';
import {
  anything,
  decimalText,
  integer,
  list,
  optional,
  orElse,
  record,
  textForm,
} from '@/lib/read';

const note = orElse(optional(textForm, ''), '');
const seconds = orElse(optional(integer), null);

const readFields = record({
  /** Deposits may have none. */
  id: note,
  symbol: textForm,
  /** 1 on chain, 2 between users. */
  type: note,
  /** Without a sign, and without the fee. */
  amount: decimalText,
  fee: orElse(optional(decimalText), null),
  status: orElse(optional(integer), null),
  /** In the exchange's own words. */
  status_text: note,
  statusText: note,
  /** In seconds. */
  createdAtTime: seconds,
  addressTo: note,
  memo: note,
  txid: note,
  /** How many confirmations there are of those needed, as a text to show. */
  confirmDesc: note,
  displayChainName: note,
  remark: note,
  fromUid: note,
  fromNickname: note,
  toUid: note,
  toUidName: note,
});

/** A deposit or a withdrawal, on chain or between users, under the exchange's own names. */
export type Payment = ReturnType<typeof readFields>;

/** What one page hands to another, or a notification brings, is read in the same way. */
export const readPayment = (value: unknown): Payment => readFields(value);

export const readPaymentPage = record({
  financeList: optional(list(anything), []),
  /** Of all pages together. */
  count: optional(integer, 0),
});

/** Null while nobody knows: that isn't "done". */
export const paymentStatus = ({ status }: Payment): FundStatus | null =>
  status === null ? null : (WITHDRAWAL_STATUSES[status] ?? 'abnormal');

export const isUnderWay = (payment: Payment): boolean =>
  ['pending', 'approved', 'paying'].includes(paymentStatus(payment) ?? '');

/** Two of the same second are told apart by the rest. */
export const paymentId = ({ id, symbol, amount, createdAtTime, txid, ...rest }: Payment): string =>
  id || [symbol, amount, createdAtTime, txid, rest.fromUid, rest.toUid].join(' ');
