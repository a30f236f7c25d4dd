import type { AccountKind } from '@/lib/accountKinds';

export interface Transfer {
  readonly from: AccountKind;
  readonly to: AccountKind;
  readonly coin: string;
  /** Decimal string. */
  readonly amount: string;
  /**
   * Whether the user transfers everything. The exchange may then move slightly less, because price
   * changes can lower the transferable amount.
   */
  readonly isAll?: boolean;
}
