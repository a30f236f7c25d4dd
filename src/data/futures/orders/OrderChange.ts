import type { TriggerDirection } from '@/lib/futures';

/** New values of an open order, as decimal strings. */
export interface OrderChange {
  /** Null for a market order. */
  readonly price: string | null;
  /** Only for planned orders. */
  readonly triggerPrice: string | null;
  /**
   * Direction in which the price must move to reach `triggerPrice`, as displayed to the user. Not
   * sent to the exchange.
   */
  readonly waitsFor?: TriggerDirection | null;
  /** In contracts. For a market order that opens a position, the value in the quote coin. */
  readonly volume: string;
}
