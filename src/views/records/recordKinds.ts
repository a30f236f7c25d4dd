/** The record pages that stand under one title: what has moved an account, and what was ordered. */
export const RECORD_KINDS = {
  spotTransactions: { group: 'transactions', label: 'assets_spot' },
  futuresTransactions: { group: 'transactions', label: 'assets_futures' },
  earnTransactions: { group: 'transactions', label: 'assets_earn' },
  spotOrders: { group: 'orders', label: 'assets_spot' },
  futuresOrders: { group: 'orders', label: 'assets_futures' },
  c2cOrders: { group: 'orders', label: 'assets_historyC2cTitle' },
} as const;

export type RecordKind = keyof typeof RECORD_KINDS;
export type RecordGroup = (typeof RECORD_KINDS)[RecordKind]['group'];

/** The keys of their names among the texts. */
export const RECORD_GROUPS: Readonly<Record<RecordGroup, string>> = {
  transactions: 'assets_fundFlow',
  orders: 'assets_historyOrdersTitle',
};
