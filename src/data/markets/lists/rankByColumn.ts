import type { Listed } from '../Listed';
import { tickers } from '../tickers/tickers';
import { multiplierOf } from '../tickers/turnoverOf';
import type { MarketSort } from './marketSort';
import { rankBy } from './rankBy';

const latest = ({ market, symbol }: Listed) => tickers[market].short.get(symbol);

/** Good enough to compare hundreds of symbols by, and far quicker than a decimal. */
const numberIn = (figure: string | undefined) => Number(figure) || 0;

/** What a column shows of a symbol now; 0 while its price hasn't come. */
const COLUMNS: Record<string, (listed: Listed) => number | string> = {
  Name: ({ symbol }) => symbol,
  Vol: (listed) => numberIn(latest(listed)?.amount) * numberIn(multiplierOf(listed)),
  Price: (listed) => numberIn(latest(listed)?.close),
  Rise: (listed) => numberIn(latest(listed)?.rose),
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
