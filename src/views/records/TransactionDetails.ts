import type { FundStatus } from '@/data/records/funds';

/** Content of the details page of a transaction. */
export interface TransactionDetails {
  /** Null if unknown. */
  readonly status: FundStatus | null;
  readonly statusText: string;
  readonly amount: string;
  readonly coin: string;
  readonly rows: readonly DetailRow[];
  /** Cancels the transaction. Resolves to its new details, or to null if it wasn't cancelled. */
  readonly cancel?: (() => Promise<TransactionDetails | null>) | undefined;
  /** Reloads a transaction that isn't finished yet. Resolves to null if that fails. */
  readonly reload?: (() => Promise<TransactionDetails | null>) | undefined;
}

export interface DetailRow {
  /** Text key of the row's label. */
  readonly title: string;
  readonly value: string;
  /** Whether the value is an amount. Amounts are masked if the user has hidden their balances. */
  readonly isAmount?: boolean;
  readonly canBeCopied?: boolean;
  /** Whether the value is a coin, displayed with its icon. */
  readonly isCoin?: boolean;
}

declare module '@/navigation/routes/PassedObjects' {
  interface PassedObjects {
    transactionDetails: TransactionDetails;
  }
}
