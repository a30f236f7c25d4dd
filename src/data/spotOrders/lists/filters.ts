/*
 * Turns the filters that the order lists are narrowed by into the fields of a request. A filter
 * holds plain words and dates; lookup tables swap the words for codes, and the history filter
 * builds on the one for open orders, in its type as well as in what is sent.
 */
import { lastMonths } from '@/lib/dates';

export type OrderTypeFilter = 'all' | 'limit' | 'market';
export type OrderSideFilter = 'all' | 'buy' | 'sell';
export type OrderStatusFilter = 'all' | 'filled' | 'partiallyFilled' | 'canceled';

export interface OpenOrderFilter {
  readonly type: OrderTypeFilter;
  readonly side: OrderSideFilter;
}

export interface OrderHistoryFilter extends OpenOrderFilter {
  /** Empty for all pairs. */
  readonly symbol: string;
  readonly status: OrderStatusFilter;
  readonly start: Date;
  readonly end: Date;
}

export const allOpenOrders: OpenOrderFilter = { type: 'all', side: 'all' };

/** Everything of the last six months. */
export const usualHistoryFilter = (): OrderHistoryFilter => ({
  ...allOpenOrders,
  symbol: '',
  status: 'all',
  ...lastMonths(6),
});

/**
 * A filter of type "limit" and side "all" becomes type 1 and side undefined, and JSON leaves out a
 * field that is undefined.
 */
const TYPES = { all: undefined, limit: 1, market: 2 } as const;
const SIDES = { all: undefined, buy: 'BUY', sell: 'SELL' } as const;
const STATUSES = { all: undefined, filled: 2, partiallyFilled: 3, canceled: 4 } as const;

/** As a request names them; "all" isn't sent. */
export const sentOpenFilter = ({ type, side }: OpenOrderFilter) => ({
  type: TYPES[type],
  side: SIDES[side],
});

/**
 * toISOString writes UTC and throws a RangeError on an invalid Date, so both ends must be real
 * dates.
 */
export const sentHistoryFilter = (filter: OrderHistoryFilter) => ({
  ...sentOpenFilter(filter),
  symbol: filter.symbol,
  status: STATUSES[filter.status],
  startDate: filter.start.toISOString(),
  endDate: filter.end.toISOString(),
});
