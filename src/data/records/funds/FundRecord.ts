import { decimalOrNull, decimalText, integer, orElse, record, text, textOrEmpty } from '@/lib/read';
import { type FundKind, kindOf } from './fundKinds';

// What only adds to a record never hides it.
const noTime = orElse(integer, -1);
const count = orElse(integer, 0);

const readFields = record({
  id: integer,
  coinSymbol: text,
  changeTypeDesc: textOrEmpty,
  /** Finer than the kind: "co.follow.profit.settle.in". */
  changeType: textOrEmpty,
  /** With a minus sign when it has left the account. */
  changeAmount: decimalText,
  /** In milliseconds; -1 when unknown. */
  changeTimestamp: noTime,
  stateDesc: textOrEmpty,
  recordType: textOrEmpty,
  state: orElse(integer, -1),
  fee: decimalOrNull,
  /** When the wallet carried it out. */
  walletTimestamp: noTime,
  addressTo: textOrEmpty,
  txid: textOrEmpty,
  remark: textOrEmpty,
  confirmations: count,
  transferFromAccount: textOrEmpty,
  transferToAccount: textOrEmpty,
  nickname: textOrEmpty,
  counterpartyUid: count,
  counterpartyUidV2: textOrEmpty,
  displayChainName: textOrEmpty,
});

/** A change of the spot account, under the exchange's own names. */
export interface FundRecord extends ReturnType<typeof readFields> {
  readonly kind: FundKind;
  readonly status: FundStatus;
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

function statusOf(kind: FundKind, state: number): FundStatus {
  const statuses = STATUSES[kind];
  return statuses ? (statuses[state] ?? 'abnormal') : 'completed';
}

export function readFundRecord(value: unknown): FundRecord {
  const fields = readFields(value);
  const kind = kindOf(fields.recordType);
  return { ...fields, kind, status: statusOf(kind, fields.state) };
}

/** Ids of withdrawals and of other changes are counted apart. */
export const fundRecordId = ({ recordType, id }: FundRecord) => `${recordType} ${id}`;
