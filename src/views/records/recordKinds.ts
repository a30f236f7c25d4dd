import { ACCOUNTS } from '@/data/assets/accounts';
import { ACCOUNT_KINDS, type AccountKind } from '@/lib/accountKinds';

/** The record pages that stand under one title: what has moved an account, and what was ordered. */
export type RecordKind = `${AccountKind}${'Transactions' | 'Orders'}` | 'c2cOrders';
export type RecordGroup = 'transactions' | 'orders';

interface RecordRow {
  readonly group: RecordGroup;
  /** The key of its name among the texts. */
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

/** The keys of their names among the texts. */
export const RECORD_GROUPS: Readonly<Record<RecordGroup, string>> = {
  transactions: 'assets_fundFlow',
  orders: 'assets_historyOrdersTitle',
};
