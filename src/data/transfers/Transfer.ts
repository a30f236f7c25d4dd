import type { AccountKind } from '@/lib/accountKinds';

export interface Transfer {
  readonly from: AccountKind;
  readonly to: AccountKind;
  readonly coin: string;
  /** Plain decimal text. */
  readonly amount: string;
  /** All that can leave the account: prices may have made it a little less when it does. */
  readonly isAll?: boolean;
}
