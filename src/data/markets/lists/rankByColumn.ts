import type { Listed } from '../Listed';
import { latestTicker } from '../tickers/latestTicker';
import { multiplierOf } from '../tickers/turnoverOf';
import type { MarketSort } from './marketSort';
import { rankBy } from './rankBy';

/** Good enough to compare hundreds of symbols by, and far quicker than a decimal. */
const numberIn = (figure: string | undefined) => Number(figure) || 0;

/** What a column shows of a symbol now; 0 while its price hasn't come. */
const COLUMNS: Record<string, (listed: Listed) => number | string> = {
  Name: ({ symbol }) => symbol,
  Vol: (listed) => numberIn(latestTicker(listed)?.amount) * numberIn(multiplierOf(listed)),
  Price: (listed) => numberIn(latestTicker(listed)?.close),
  Rise: (listed) => numberIn(latestTicker(listed)?.rose),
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
