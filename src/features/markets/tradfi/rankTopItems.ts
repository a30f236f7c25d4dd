import { latestTicker, rankBy, rankByColumn, usePacedOrder } from '@/data/markets';
import { type TabItem, type TabList, useTabList } from '@/data/markets/tabs';
import { tryParseDecimal } from '@/lib/decimal';

const volumeOf = (item: TabItem) => {
  const { amount, close } = latestTicker(item) ?? {};
  return Number(amount) / Number(close) || 0;
};

/** Highest first, but for the losers. */
const RULES: Record<string, (items: readonly TabItem[]) => readonly TabItem[]> = {
  GAINERS: (items) => rankByColumn(items, 'Rise_Descending'),
  LOSERS: (items) => rankByColumn(items, 'Rise_Ascending'),
  TURNOVER: (items) => rankByColumn(items, 'Vol_Descending'),
  // Lists are told the turnover only; by the last price it gives the volume closely enough.
  VOLUME: (items) => rankBy(items, volumeOf, 'Descending'),
};

export const isTopRule = (rule: string) => Object.hasOwn(RULES, rule);

/** Whoever lacks a name, or a figure that counts, isn't among them: nobody knows where it stands. */
function isRankable(item: TabItem, rule: string): boolean {
  const { close, rose, amount } = latestTicker(item) ?? {};
  const figures = ['GAINERS', 'LOSERS'].includes(rule) ? [close, rose] : [close, rose, amount];
  return item.displayName.trim() !== '' && figures.every((figure) => tryParseDecimal(figure));
}

export function rankTopItems(items: readonly TabItem[], rule: string): readonly TabItem[] {
  const priced = items.filter((item) => isRankable(item, rule));
  // Equal ones stand as the exchange has put them, however the list below is sorted.
  return RULES[rule]?.(rankBy(priced, ({ sort }) => sort, 'Ascending')) ?? [];
}

/** The first few of a list by a rule. */
export function useTopItems(list: TabList, rule: string, count: number): readonly TabItem[] {
  const { items } = useTabList(list);
  return usePacedOrder(() => rankTopItems(items, rule).slice(0, count));
}
