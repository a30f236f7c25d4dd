/*
 * Gives the records of the spot account their types, names and state names. The kind of a ledger
 * record selects a `recordType`, and this string is then the key for both its name and its list of
 * states, so a new type has to be spelled alike in the tables that mention it. `fundRecords`
 * prefers a subtype's name and `changeType` where there is one. States are found by their position
 * in an array, which makes the order of those arrays part of the data.
 */
import type { ServerText } from '../../http/inLanguage';
import type { MoveKind } from '../../ledger/MoveKind';

/**
 * `recordType` for each kind of ledger record, in the records of the spot account. Kinds that are
 * missing here are `PRESENT`.
 */
export const FUND_TYPE_BY_KIND: Readonly<Partial<Record<MoveKind, string>>> = {
  deposit: 'DEPOSIT',
  withdrawal: 'WITHDRAW',
  'payment in': 'INNER_IN',
  'payment out': 'INNER_OUT',
  'invitation reward': 'INVITE_REWARD',
  gift: 'PRESENT',
  transfer: 'CO_TRANSFER',
  'margin transfer': 'LEVER_TRANSFER',
  rebate: 'BROKER_REBATE',
  'spot trade': 'TRADE',
  fee: 'FEE',
  'fee refund': 'FEE_COMPENSATE',
  card: 'CARD_TRANSACTION',
  'earn transfer': 'EX_TRANSFER',
  'copy transfer': 'CO_TRANSFER',
  'profit share': 'EX_TRANSFER',
  'red packet': 'RED_PACKET_CREATE',
  'red packet claim': 'RED_PACKET_CLAIM',
  'red packet refund': 'RED_PACKET_REFUND',
  activity: 'ACTIVITY',
};

/**
 * Kinds that have their own `changeType` and name, because the name of their `recordType` is too
 * general.
 */
export const FUND_SUBTYPES: Readonly<
  Partial<Record<MoveKind, { readonly changeType: string; readonly name: ServerText }>>
> = {
  'profit share': {
    changeType: 'co.follow.profit.settle.in',
    name: { en: 'Profit share', zh: '带单分润' },
  },
};

/**
 * Several kinds can share a name here: `transfer` and `copy transfer` both become `CO_TRANSFER`
 * and read "Futures transfer". A type without a row gets an empty name in `fundRecords`.
 */
export const FUND_TYPE_NAMES: Readonly<Record<string, ServerText>> = {
  DEPOSIT: { en: 'On-chain deposit', zh: '外部充值' },
  WITHDRAW: { en: 'Withdrawal', zh: '提现' },
  INNER_IN: { en: 'Received from a user', zh: '内部转入' },
  INNER_OUT: { en: 'Sent to a user', zh: '内部转出' },
  INVITE_REWARD: { en: 'Invitation reward', zh: '邀请奖励' },
  PRESENT: { en: 'Gifted coins', zh: '赠币' },
  CO_TRANSFER: { en: 'Futures transfer', zh: '合约划转' },
  LEVER_TRANSFER: { en: 'Margin transfer', zh: '杠杆划转' },
  BROKER_REBATE: { en: 'Rebate', zh: '返佣收益' },
  TRADE: { en: 'Trade', zh: '交易' },
  FEE: { en: 'Fee', zh: '手续费' },
  FEE_COMPENSATE: { en: 'Fee refund', zh: '补偿手续费' },
  CARD_TRANSACTION: { en: 'Card', zh: '卡片' },
  EX_TRANSFER: { en: 'Earn transfer', zh: '理财划转' },
  RED_PACKET_CREATE: { en: 'Red packet sent', zh: '发出红包' },
  RED_PACKET_CLAIM: { en: 'Red packet claimed', zh: '领取红包' },
  RED_PACKET_REFUND: { en: 'Red packet refunded', zh: '红包退款' },
  ACTIVITY: { en: 'Event', zh: '活动' },
};

const COMPLETED: ServerText = { en: 'Completed', zh: '已完成' };
const UNDER_REVIEW: ServerText = { en: 'Under review', zh: '待审核' };

/** Names of the states, by number. */
const WITHDRAWAL_STATES: readonly ServerText[] = [
  UNDER_REVIEW,
  { en: 'Approved', zh: '审核通过' },
  { en: 'Rejected', zh: '审核拒绝' },
  { en: 'Processing', zh: '支付中' },
  { en: 'Failed', zh: '支付失败', as: 'Failed withdrawal' },
  COMPLETED,
  { en: 'Canceled', zh: '已撤销', as: 'Canceled withdrawal' },
];
/**
 * A payment between users is complete at state 1, where a withdrawal is only approved. `with`
 * returns a copy, so the withdrawal names stay as they are; state 6 is "Canceled" in both.
 */
const PAYMENT_STATES = WITHDRAWAL_STATES.with(1, COMPLETED);

/**
 * Types without a row, such as `TRADE`, have no states of their own, and `fundStateName` calls
 * them completed.
 */
const STATES: Readonly<Record<string, readonly ServerText[]>> = {
  DEPOSIT: [{ en: 'Confirming', zh: '确认中' }, COMPLETED],
  WITHDRAW: WITHDRAWAL_STATES,
  INNER_IN: PAYMENT_STATES,
  INNER_OUT: PAYMENT_STATES,
};

/** Returns the name of a state that is shown to the user. */
export const fundStateName = (recordType: string, state: number): ServerText =>
  STATES[recordType]?.[state] ?? COMPLETED;
