import {
  decimalZeroIfMissing,
  idOrEmpty,
  integer,
  keyInList,
  optional,
  orElse,
  ReadError,
  record,
  textOrEmpty,
} from '@/lib/read';
import { type FundKind, fundKindOf } from './fundKinds';

// Every field has a fallback, so that an unreadable value doesn't hide the whole record.
const timeOrUnknown = orElse(integer, -1);

const readFields = record({
  /** Empty for some records. These can't be cancelled or reloaded. */
  id: idOrEmpty,
  coinSymbol: textOrEmpty,
  changeTypeDesc: textOrEmpty,
  /** More specific than the kind, such as `co.follow.profit.settle.in`. */
  changeType: textOrEmpty,
  /** Negative if the amount has left the account. Null if unreadable. */
  changeAmount: decimalZeroIfMissing,
  /** Milliseconds, or -1 if unknown. */
  changeTimestamp: timeOrUnknown,
  stateDesc: textOrEmpty,
  recordType: textOrEmpty,
  /** Null if missing, -1 if unreadable. */
  state: orElse(optional(integer), -1),
  fee: decimalZeroIfMissing,
  /** Time at which the wallet executed the payment. Milliseconds, or -1 if unknown. */
  walletTimestamp: timeOrUnknown,
  addressTo: textOrEmpty,
  txid: textOrEmpty,
  remark: textOrEmpty,
  confirmations: orElse(integer, 0),
  transferFromAccount: textOrEmpty,
  transferToAccount: textOrEmpty,
  nickname: textOrEmpty,
  counterpartyUid: idOrEmpty,
  counterpartyUidV2: textOrEmpty,
  displayChainName: textOrEmpty,
});

/** Change of the spot account's balance, with the exchange's own field names. */
export interface FundRecord extends ReturnType<typeof readFields> {
  readonly kind: FundKind;
  readonly status: FundStatus;
  /**
   * Position in the list, counted from the oldest record, so that new records don't change it.
   * Distinguishes records without an ID.
   */
  readonly place: number;
}

export type FundStatus =
  | 'pending'
  | 'approved'
  | 'reject'
  | 'paying'
  | 'paidFailed'
  | 'completed'
  | 'canceled'
  | 'abnormal';

/** Returns whether the status can still change. */
export const isUnfinishedFundStatus = (status: FundStatus | null): boolean =>
  status === 'pending' || status === 'approved' || status === 'paying';

/** Statuses of a withdrawal, by the number that the exchange sends. */
export const WITHDRAWAL_STATUSES: readonly FundStatus[] = [
  'pending',
  'approved',
  'reject',
  'paying',
  'paidFailed',
  'completed',
  'canceled',
];

/** Statuses by the number that the exchange sends. Any other number means `abnormal`. */
const STATUSES: Partial<Record<FundKind, readonly FundStatus[]>> = {
  externalDeposit: ['pending', 'completed'],
  withdrawalRecord: WITHDRAWAL_STATUSES,
  futureTransfer: ['paying', 'completed', 'paidFailed'],
  leverageTransfer: ['paidFailed', 'completed'],
};

function statusOf(kind: FundKind, state: number | null): FundStatus {
  const statuses = STATUSES[kind];
  if (!statuses) return 'completed';
  // For deposits and withdrawals, a missing state means 0: pending. Transfers between the user's
  // own accounts may have no state at all.
  const defaultState = statuses[0] === 'pending' ? 0 : -1;
  return statuses[state ?? defaultState] ?? 'abnormal';
}

/** A record without coin and kind has nothing to show. */
const isEmpty = ({ coinSymbol, recordType }: ReturnType<typeof readFields>) =>
  coinSymbol === '' && recordType === '';

export function readFundRecord(value: unknown, place = 0): FundRecord {
  const fields = readFields(value);
  if (isEmpty(fields)) throw new ReadError('a record with a coin or a kind', value);
  const kind = fundKindOf(fields.recordType);
  return { ...fields, kind, status: statusOf(kind, fields.state), place };
}

/**
 * Returns a unique key. The ID alone isn't unique, because withdrawals are numbered separately from
 * other records.
 */
export const fundRecordId = ({ recordType, id, place }: FundRecord) =>
  `${recordType} ${keyInList(id, place)}`;
