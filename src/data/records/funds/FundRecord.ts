import {
  decimalOrZero,
  idOrEmpty,
  integer,
  keyInList,
  optional,
  orElse,
  ReadError,
  record,
  textOrEmpty,
} from '@/lib/read';
import { type FundKind, kindOf } from './fundKinds';

// What can't be read never hides a record.
const noTime = orElse(integer, -1);

const readFields = record({
  /** Empty for some: they can only be looked at. */
  id: idOrEmpty,
  coinSymbol: textOrEmpty,
  changeTypeDesc: textOrEmpty,
  /** Finer than the kind: "co.follow.profit.settle.in". */
  changeType: textOrEmpty,
  /** With a minus sign when it has left the account; null where it can't be read. */
  changeAmount: decimalOrZero,
  /** In milliseconds; -1 when unknown. */
  changeTimestamp: noTime,
  stateDesc: textOrEmpty,
  recordType: textOrEmpty,
  /** Null where it is left out. */
  state: orElse(optional(integer), -1),
  fee: decimalOrZero,
  /** When the wallet carried it out. */
  walletTimestamp: noTime,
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

/** A change of the spot account, under the exchange's own names. */
export interface FundRecord extends ReturnType<typeof readFields> {
  readonly kind: FundKind;
  readonly status: FundStatus;
  /** Counted from the oldest one: tells those without an id apart. */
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

/** While more will come of it. */
export const isOnItsWay = (status: FundStatus | null): boolean =>
  status === 'pending' || status === 'approved' || status === 'paying';

/** The stages of a withdrawal, by the number that the exchange sends. */
export const WITHDRAWAL_STATUSES: readonly FundStatus[] = [
  'pending',
  'approved',
  'reject',
  'paying',
  'paidFailed',
  'completed',
  'canceled',
];

/** By the number that the exchange sends; every other one is abnormal. */
const STATUSES: Partial<Record<FundKind, readonly FundStatus[]>> = {
  externalDeposit: ['pending', 'completed'],
  withdrawalRecord: WITHDRAWAL_STATUSES,
  futureTransfer: ['paying', 'completed', 'paidFailed'],
  leverageTransfer: ['paidFailed', 'completed'],
};

function statusOf(kind: FundKind, state: number | null): FundStatus {
  const statuses = STATUSES[kind];
  if (!statuses) return 'completed';
  // Left out, it is 0: a payment waits. Transfers between one's own accounts may have none at all.
  const unsaid = statuses[0] === 'pending' ? 0 : -1;
  return statuses[state ?? unsaid] ?? 'abnormal';
}

/** What names neither a coin nor a kind tells nothing. */
const isEmpty = ({ coinSymbol, recordType }: ReturnType<typeof readFields>) =>
  coinSymbol === '' && recordType === '';

export function readFundRecord(value: unknown, place = 0): FundRecord {
  const fields = readFields(value);
  if (isEmpty(fields)) throw new ReadError('a movement', value);
  const kind = kindOf(fields.recordType);
  return { ...fields, kind, status: statusOf(kind, fields.state), place };
}

/** Ids of withdrawals and of other changes are counted apart. */
export const fundRecordId = ({ recordType, id, place }: FundRecord) =>
  `${recordType} ${keyInList(id, place)}`;
