import type { SymbolRef } from '../MarketType';
import { multiplierOf } from '../symbols/symbolTables';
import { storedTicker } from '../tickers/storedTickers';
import { latestTicker } from '../tickers/useTicker';
import type { MarketSort } from './marketSort';

/** Items with equal values keep their order. */
export function rankBy<Item>(
  items: readonly Item[],
  worthOf: (item: Item) => number | string,
  direction: 'Ascending' | 'Descending',
): Item[] {
  const sign = direction === 'Ascending' ? 1 : -1;
  return items
    .map((item) => ({ item, worth: worthOf(item) }))
    .sort((one, other) => {
      if (one.worth === other.worth) return 0;
      return one.worth > other.worth ? sign : -sign;
    })
    .map(({ item }) => item);
}

/** Precise enough to sort hundreds of symbols, and much faster than decimals. */
const numberIn = (figure: string | undefined) => Number(figure) || 0;

const figuresOf = (listed: SymbolRef) => latestTicker(listed) ?? storedTicker(listed);

/** Values by which the columns are sorted. 0 if a symbol has no price yet. */
const COLUMNS: Record<string, (listed: SymbolRef) => number | string> = {
  Name: ({ symbol }) => symbol,
  Vol: (listed) => numberIn(figuresOf(listed)?.amount) * numberIn(multiplierOf(listed)),
  Price: (listed) => numberIn(figuresOf(listed)?.close),
  Rise: (listed) => numberIn(figuresOf(listed)?.rose),
};

export function rankByColumn<Item extends SymbolRef>(
  items: readonly Item[],
  sort: MarketSort,
): readonly Item[] {
  const [column = '', direction] = sort.split('_');
  const worthOf = COLUMNS[column];
  if (!worthOf) return items;
  return rankBy(items, worthOf, direction === 'Ascending' ? 'Ascending' : 'Descending');
}
