/** The values are part of URLs and of data stored on devices, so they must not change. */
export type MarketType = 'spot' | 'future';

export const MARKET_TYPES = ['spot', 'future'] as const;

/** Converts the exchange's "SPOT" and "FUTURES", which it sends in lists of both markets. */
export const marketTypeOf = (marketType: string): MarketType =>
  marketType.toUpperCase() === 'FUTURES' ? 'future' : 'spot';

/** Identifies a pair or contract. The same symbol, such as "BTCUSDT", can exist on both markets. */
export interface SymbolRef {
  readonly market: MarketType;
  readonly symbol: string;
}
