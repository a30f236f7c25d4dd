import { queryOptions } from '@tanstack/react-query';
import { ENDED_EARLY_STATUSES } from '@/data/live';
import { findSymbol, recordSymbolOf, type SymbolRef } from '@/data/markets';
import {
  integer,
  integerOrNull,
  lenientList,
  optional,
  optionalRecord,
  type Reader,
  record,
  scalarText,
  text,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import type { TradeMark } from '@/ui-kit/chart';

const MAX_TRADES = 100;

const sideOf = (side: string) => (side.toUpperCase() === 'BUY' ? 'buy' : 'sell');

/** Skips records without a time or a side. They can't be marked on the chart. */
const readOrders = <T>(read: Reader<T>) => optionalRecord({ orderList: lenientList(read) });

const readSpotFills = readOrders(
  record({
    id: optional(scalarText, ''),
    trendSide: text,
    ctime: integer,
  }),
);

async function fetchSpotMarks(symbol: string): Promise<TradeMark[]> {
  const name = recordSymbolOf({ market: 'spot', symbol });
  const body = { page: 1, pageSize: MAX_TRADES, symbol: name };
  const { orderList } = dataOrThrow(
    await post('/spot/api/trade/new', { body, read: readSpotFills }),
  );
  return orderList.map(({ ctime, trendSide, id }) => ({
    time: ctime,
    side: sideOf(trendSide),
    id,
  }));
}

const readFuturesOrders = readOrders(
  record({
    orderId: optional(scalarText, ''),
    side: text,
    ctime: integerOrNull,
    mtime: integerOrNull,
    status: optional(integer),
  }),
);

/**
 * Skips orders that were cancelled or have expired, even if a part was filled: their records don't
 * contain the time of the fill.
 */
async function fetchFuturesMarks(symbol: string): Promise<TradeMark[]> {
  const contractId = findSymbol('future', symbol)?.record.id;
  const body = { page: 1, limit: MAX_TRADES, contractId };
  const { orderList } = dataOrThrow(
    await post('/futures/api/order/history_order_list', { body, read: readFuturesOrders }),
  );
  return orderList
    .filter(({ status }) => !ENDED_EARLY_STATUSES.includes(status))
    .flatMap(({ mtime, ctime, side, orderId }) => {
      // The order was filled at `mtime`, which may be days after it was placed.
      const time = mtime || ctime;
      return time ? [{ time, side: sideOf(side), id: orderId }] : [];
    });
}

/** The user's own trades of a symbol, to mark them on its chart. */
export const tradeMarksQuery = ({ market, symbol }: SymbolRef) =>
  queryOptions({
    queryKey: ['tradeMarks', market, symbol],
    queryFn: () => (market === 'spot' ? fetchSpotMarks(symbol) : fetchFuturesMarks(symbol)),
    retry: false,
  });
