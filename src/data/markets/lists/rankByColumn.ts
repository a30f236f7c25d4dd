import type { Listed } from '../MarketType';
import { multiplierOf } from '../symbols/symbolTables';
import { keptTicker } from '../tickers/keptTickers';
import { latestTicker } from '../tickers/useTicker';
import type { MarketSort } from './marketSort';

/** Items with equal values stay as they were. */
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

/** Good enough to compare hundreds of symbols by, and far quicker than a decimal. */
const numberIn = (figure: string | undefined) => Number(figure) || 0;

const figuresOf = (listed: Listed) => latestTicker(listed) ?? keptTicker(listed);

/** What a column shows of a symbol; 0 before its first price. */
const COLUMNS: Record<string, (listed: Listed) => number | string> = {
  Name: ({ symbol }) => symbol,
  Vol: (listed) => numberIn(figuresOf(listed)?.amount) * numberIn(multiplierOf(listed)),
  Price: (listed) => numberIn(figuresOf(listed)?.close),
  Rise: (listed) => numberIn(figuresOf(listed)?.rose),
};

export function rankByColumn<Item extends Listed>(
  items: readonly Item[],
  sort: MarketSort,
): readonly Item[] {
  const [column = '', direction] = sort.split('_');
  const worthOf = COLUMNS[column];
  if (!worthOf) return items;
  return rankBy(items, worthOf, direction === 'Ascending' ? 'Ascending' : 'Descending');
}
