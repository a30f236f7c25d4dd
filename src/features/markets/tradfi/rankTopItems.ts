import { latestTicker, rankBy, rankByColumn, usePacedOrder } from '@/data/markets';
import { type TabItem, type TabList, useTabList } from '@/data/markets/tabs';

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

/** A symbol without a name or a price isn't among them. */
export function rankTopItems(items: readonly TabItem[], rule: string): readonly TabItem[] {
  const priced = items.filter((item) => item.displayName.trim() && latestTicker(item)?.close);
  // Equal ones stand as the exchange has put them, however the list below is sorted.
  return RULES[rule]?.(rankBy(priced, ({ sort }) => sort, 'Ascending')) ?? [];
}

/** The first few of a list by a rule. */
export function useTopItems(list: TabList, rule: string, count: number): readonly TabItem[] {
  const { items } = useTabList(list);
  return usePacedOrder(() => rankTopItems(items, rule).slice(0, count));
}
