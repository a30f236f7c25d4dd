/** Options of the filters for order lists, in the order in which they are displayed. */
export const TYPES = [
  { value: 'all', text: 'trade_all' },
  { value: 'limit', text: 'trade_limitOrder' },
  { value: 'market', text: 'trade_marketOrder' },
] as const;

export const SIDES = [
  { value: 'all', text: 'trade_all' },
  { value: 'buy', text: 'trade_spotBuy' },
  { value: 'sell', text: 'trade_spotSell' },
] as const;

export const STATUSES = [
  { value: 'all', text: 'trade_all' },
  { value: 'filled', text: 'trade_fullyFilled' },
  { value: 'partiallyFilled', text: 'trade_partiallyTraded' },
  { value: 'canceled', text: 'trade_cancelled' },
] as const;
