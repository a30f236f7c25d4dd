import { ACCOUNTS } from '@/data/assets/accounts';
import { ACCOUNT_KINDS, type AccountKind } from '@/lib/accountKinds';

/**
 * Pages of records between which the user can switch: the transactions and the orders of each
 * account, and C2C orders.
 */
export type RecordKind = `${AccountKind}${'Transactions' | 'Orders'}` | 'c2cOrders';
export type RecordGroup = 'transactions' | 'orders';

interface RecordRow {
  readonly group: RecordGroup;
  /** Text key of the page's name. */
  readonly label: string;
  readonly account?: AccountKind;
}

const rowsOf = (group: RecordGroup, ending: 'Transactions' | 'Orders') =>
  ACCOUNT_KINDS.map((account) => {
    const row: RecordRow = { group, label: ACCOUNTS[account].label, account };
    return [`${account}${ending}`, row] as const;
  });

export const RECORD_KINDS = Object.fromEntries<RecordRow>([
  ...rowsOf('transactions', 'Transactions'),
  ...rowsOf('orders', 'Orders'),
  ['c2cOrders', { group: 'orders', label: 'assets_historyC2cTitle' }],
]) as Readonly<Record<RecordKind, RecordRow>>;

/** Text keys of the groups' names. */
export const RECORD_GROUPS: Readonly<Record<RecordGroup, string>> = {
  transactions: 'assets_fundFlow',
  orders: 'assets_historyOrdersTitle',
};
