import type { Listed } from '../Listed';
import { keptTicker } from '../tickers/keptTickers';
import { latestTicker } from '../tickers/latestTicker';
import { multiplierOf } from '../tickers/turnoverOf';
import type { MarketSort } from './marketSort';
import { rankBy } from './rankBy';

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
