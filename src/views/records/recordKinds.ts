import { ACCOUNTS } from '@/data/assets/accounts';
import { ACCOUNT_KINDS, type AccountKind } from '@/lib/accountKinds';

/**
 * Pages of records between which the user can switch: the transactions and the orders of each
 * account, and C2C orders.
 */
export type RecordKind = `${AccountKind}${'Transactions' | 'Orders'}` | 'c2cOrders';
export type RecordGroup = 'transactions' | 'orders';

interface RecordKindInfo {
  readonly group: RecordGroup;
  /** Text key of the page's name. */
  readonly label: string;
  readonly account?: AccountKind;
}

const kindsOf = (group: RecordGroup, suffix: 'Transactions' | 'Orders') =>
  ACCOUNT_KINDS.map((account) => {
    const info: RecordKindInfo = { group, label: ACCOUNTS[account].label, account };
    return [`${account}${suffix}`, info] as const;
  });

export const RECORD_KINDS = Object.fromEntries<RecordKindInfo>([
  ...kindsOf('transactions', 'Transactions'),
  ...kindsOf('orders', 'Orders'),
  ['c2cOrders', { group: 'orders', label: 'assets_historyC2cTitle' }],
]) as Readonly<Record<RecordKind, RecordKindInfo>>;

/** Text keys of the groups' names. */
export const RECORD_GROUPS: Readonly<Record<RecordGroup, string>> = {
  transactions: 'assets_fundFlow',
  orders: 'assets_historyOrdersTitle',
};
