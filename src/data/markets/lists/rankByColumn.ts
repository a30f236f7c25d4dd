import type { SymbolRef } from '../MarketType';
import { multiplierOf } from '../symbols/symbolTables';
import { storedTicker } from '../tickers/storedTickers';
import { latestTicker } from '../tickers/useTicker';
import type { MarketSort } from './marketSort';

/** Items with equal values keep their order. */
export function rankBy<Item>(
  items: readonly Item[],
  sortValueOf: (item: Item) => number | string,
  direction: 'Ascending' | 'Descending',
): Item[] {
  const sign = direction === 'Ascending' ? 1 : -1;
  return items
    .map((item) => ({ item, value: sortValueOf(item) }))
    .sort((one, other) => {
      if (one.value === other.value) return 0;
      return one.value > other.value ? sign : -sign;
    })
    .map(({ item }) => item);
}

/** Precise enough to sort hundreds of symbols, and much faster than decimals. */
const toNumber = (text: string | undefined) => Number(text) || 0;

const tickerOf = (symbolRef: SymbolRef) => latestTicker(symbolRef) ?? storedTicker(symbolRef);

/** Values by which the columns are sorted. 0 if a symbol has no price yet. */
const COLUMNS: Record<string, (symbolRef: SymbolRef) => number | string> = {
  Name: ({ symbol }) => symbol,
  Vol: (symbolRef) => toNumber(tickerOf(symbolRef)?.amount) * toNumber(multiplierOf(symbolRef)),
  Price: (symbolRef) => toNumber(tickerOf(symbolRef)?.close),
  Rise: (symbolRef) => toNumber(tickerOf(symbolRef)?.rose),
};

export function rankByColumn<Item extends SymbolRef>(
  items: readonly Item[],
  sort: MarketSort,
): readonly Item[] {
  const [column = '', direction] = sort.split('_');
  const sortValueOf = COLUMNS[column];
  if (!sortValueOf) return items;
  return rankBy(items, sortValueOf, direction === 'Ascending' ? 'Ascending' : 'Descending');
}
