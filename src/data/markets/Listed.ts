import type { MarketType } from './MarketType';

/** What a list needs to know of its entries. */
export interface Listed {
  readonly market: MarketType;
  readonly symbol: string;
}
