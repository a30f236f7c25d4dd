import type { Way } from '@/lib/futures';

/** What an order shall be from now on. Decimal texts. */
export interface OrderChange {
  /** Null at market. */
  readonly price: string | null;
  /** Of planned orders only. */
  readonly triggerPrice: string | null;
  /** Where the market has to go for that, as the user has read it. It isn't sent. */
  readonly waitsFor?: Way | null;
  /** In contracts; an opening order at market has its value in the quote coin. */
  readonly volume: string;
}
