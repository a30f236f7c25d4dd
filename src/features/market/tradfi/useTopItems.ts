import { usePacedOrder } from '@/data/markets';
import { type TabItem, type TabList, useTabList } from '@/data/marketTabs';
import { rankTopItems } from './rankTopItems';

/** The first few of a list by a rule. */
export function useTopItems(list: TabList, rule: string, count: number): readonly TabItem[] {
  const { items } = useTabList(list);
  return usePacedOrder(() => rankTopItems(items, rule).slice(0, count));
}
