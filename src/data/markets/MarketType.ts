/** Named as in addresses and in what devices have stored. */
export type MarketType = 'spot' | 'future';

export const MARKET_TYPES = ['spot', 'future'] as const;

/** The exchange itself writes "SPOT" and "FUTURES" where it mixes both markets. */
export const marketTypeOf = (marketType: string): MarketType =>
  marketType.toUpperCase() === 'FUTURES' ? 'future' : 'spot';

/** What a list needs to know of its entries. */
export interface Listed {
  readonly market: MarketType;
  readonly symbol: string;
}
