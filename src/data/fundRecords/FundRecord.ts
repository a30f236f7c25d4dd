import { decimalText, integer, optional, orElse, record, text, textForm } from '@/lib/read';
import { type FundKind, kindOf } from './fundKinds';

// What only adds to a record never hides it.
const note = orElse(optional(textForm, ''), '');
const noTime = orElse(optional(integer, -1), -1);
const count = orElse(optional(integer, 0), 0);

const readFields = record({
  id: integer,
  coinSymbol: text,
  changeTypeDesc: note,
  /** Finer than the kind: "co.follow.profit.settle.in". */
  changeType: note,
  /** With a minus sign when it has left the account. */
  changeAmount: decimalText,
  /** In milliseconds; -1 when unknown. */
  changeTimestamp: noTime,
  stateDesc: note,
  recordType: note,
  state: orElse(optional(integer, -1), -1),
  fee: orElse(decimalText, null),
  /** When the wallet carried it out. */
  walletTimestamp: noTime,
  addressTo: note,
  txid: note,
  remark: note,
  confirmations: count,
  transferFromAccount: note,
  transferToAccount: note,
  nickname: note,
  counterpartyUid: count,
  counterpartyUidV2: note,
  displayChainName: note,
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
