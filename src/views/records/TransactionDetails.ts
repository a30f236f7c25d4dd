import type { FundStatus } from '@/data/records/funds';

/** What the page of one movement shows. */
export interface TransactionDetails {
  /** Null while nobody knows. */
  readonly status: FundStatus | null;
  readonly statusText: string;
  readonly amount: string;
  readonly coin: string;
  readonly rows: readonly DetailRow[];
  /** Takes it back; answers what it is then, or null when it stays as it was. */
  readonly cancel?: (() => Promise<TransactionDetails | null>) | undefined;
  /** Of one that is on its way: what it is now, or null where nobody can tell. */
  readonly latest?: (() => Promise<TransactionDetails | null>) | undefined;
}

export interface DetailRow {
  /** The key of its name among the texts. */
  readonly title: string;
  readonly value: string;
  /** An amount, which the user may have hidden. */
  readonly isAmount?: boolean;
  readonly canBeCopied?: boolean;
  /** A coin is shown with its icon. */
  readonly isCoin?: boolean;
}

declare module '@/navigation/routes/PageRecords' {
  interface PageRecords {
    transactionDetails: TransactionDetails;
  }
}
