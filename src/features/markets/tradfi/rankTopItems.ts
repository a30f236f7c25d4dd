import { latestTicker, rankBy, rankByColumn, useThrottledOrder } from '@/data/markets';
import { type TabItem, type TabListConfig, useTabList } from '@/data/markets/tabs';
import { tryParseDecimal } from '@/lib/decimal';

const volumeOf = (item: TabItem) => {
  const { amount, close } = latestTicker(item) ?? {};
  return Number(amount) / Number(close) || 0;
};

/** Sort functions by the exchange's rules. The highest value comes first, except for `LOSERS`. */
const RULES: Record<string, (items: readonly TabItem[]) => readonly TabItem[]> = {
  GAINERS: (items) => rankByColumn(items, 'Rise_Descending'),
  LOSERS: (items) => rankByColumn(items, 'Rise_Ascending'),
  TURNOVER: (items) => rankByColumn(items, 'Vol_Descending'),
  // Tickers of lists contain the turnover, but not the volume. Turnover divided by the last price
  // is close enough.
  VOLUME: (items) => rankBy(items, volumeOf, 'Descending'),
};

export const isTopRule = (rule: string) => Object.hasOwn(RULES, rule);

/** Returns whether a symbol has a name and all figures that the ranking needs. */
function isRankable(item: TabItem, rule: string): boolean {
  const { close, rose, amount } = latestTicker(item) ?? {};
  const figures = ['GAINERS', 'LOSERS'].includes(rule) ? [close, rose] : [close, rose, amount];
  return item.displayName.trim() !== '' && figures.every((figure) => tryParseDecimal(figure));
}

export function rankTopItems(items: readonly TabItem[], rule: string): readonly TabItem[] {
  const rankable = items.filter((item) => isRankable(item, rule));
  // Symbols with equal values keep the exchange's order, however the list below is sorted.
  return RULES[rule]?.(rankBy(rankable, ({ sort }) => sort, 'Ascending')) ?? [];
}

/** Returns the first `count` symbols of a list by a rule. */
export function useTopItems(list: TabListConfig, rule: string, count: number): readonly TabItem[] {
  const { items } = useTabList(list);
  return useThrottledOrder(() => rankTopItems(items, rule).slice(0, count));
}
