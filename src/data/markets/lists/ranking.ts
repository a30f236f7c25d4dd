/*
 * Orders symbols by a column of the market list, using the live tickers at the moment of the call.
 * `rankByColumn` splits the sort name into column and direction, looks up the column's value
 * function and leaves the sorting to `rankBy`. The result is a snapshot, so callers have to rank
 * again once prices have moved.
 */
import type { MarketType } from '../MarketType';
import { findSymbol } from '../symbols/symbolTables';
import type { Ticker } from '../tickers/Ticker';
import { tickers } from '../tickers/tickers';
import type { MarketSort } from './marketSort';

export interface Listed {
  readonly market: MarketType;
  readonly symbol: string;
}

/**
 * Missing or unparsable text becomes 0. A NaN would make the comparisons in `rankBy` inconsistent.
 */
const numberIn = (figure: string | undefined) => Number(figure) || 0;

/** Turnover in the quote coin, as a plain number for ranking and compact display. */
export function turnoverOf({ market, symbol }: Listed, ticker: Ticker | undefined): number {
  // Futures amounts are scaled by the contract's multiplier: an amount of "250" with a multiplier
  // of 0.01 gives 2.5. Spot symbols, and contracts that aren't found, use 1.
  const multiplier = market === 'future' ? findSymbol(market, symbol)?.multiplier : undefined;
  return numberIn(ticker?.amount) * Number(multiplier ?? 1);
}

/** What a column shows of a symbol now; 0 while its price hasn't come. */
const COLUMNS: Record<string, (listed: Listed) => number | string> = {
  Name: ({ symbol }) => symbol,
  Vol: (listed) => turnoverOf(listed, latest(listed)),
  Price: (listed) => numberIn(latest(listed)?.close),
  Rise: (listed) => numberIn(latest(listed)?.rose),
};

/**
 * Declared after `COLUMNS`, which works because the column functions run only when something is
 * ranked.
 */
const latest = ({ market, symbol }: Listed) => tickers[market].short.get(symbol);

/** Symbols with equal values stay as they were. */
export function rankBy<Item>(
  items: readonly Item[],
  worthOf: (item: Item) => number | string,
  direction: 'Ascending' | 'Descending',
): Item[] {
  const sign = direction === 'Ascending' ? 1 : -1;
  return items
    .map((item) => ({ item, value: worthOf(item) }))
    .sort((one, other) => {
      if (one.value === other.value) return 0;
      return one.value > other.value ? sign : -sign;
    })
    .map(({ item }) => item);
}

export function rankByColumn<Item extends Listed>(
  items: readonly Item[],
  sort: MarketSort,
): readonly Item[] {
  // "Vol_Descending" gives "Vol" and "Descending". "Normal" has no column, so the items are
  // returned in the order given.
  const [column = '', direction] = sort.split('_');
  const worthOf = COLUMNS[column];
  if (!worthOf) return items;
  return rankBy(items, worthOf, direction === 'Ascending' ? 'Ascending' : 'Descending');
}
