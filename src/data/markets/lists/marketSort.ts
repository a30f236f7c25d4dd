import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { readIntSetting, writeIntSetting } from '@/platform/storage';

/** In the order of the numbers under which a choice is kept. */
const SORTS = [
  'Normal',
  'Name_Ascending',
  'Name_Descending',
  'Vol_Ascending',
  'Vol_Descending',
  'Price_Ascending',
  'Price_Descending',
  'Rise_Ascending',
  'Rise_Descending',
] as const;

export type MarketSort = (typeof SORTS)[number];

/** By the key of the list, as far as they have been chosen in this run. */
const chosen = createStore<Readonly<Record<string, MarketSort>>>(() => ({}));

/** How the user orders a list; what was chosen in an earlier run still holds. */
export const useMarketSort = (listKey: string, usual: MarketSort = 'Normal'): MarketSort =>
  useStore(
    chosen,
    (sorts) => sorts[listKey] ?? SORTS[readIntSetting(listKey, SORTS.indexOf(usual))] ?? 'Normal',
  );

export function chooseMarketSort(listKey: string, sort: MarketSort) {
  chosen.setState({ [listKey]: sort });
  writeIntSetting(listKey, SORTS.indexOf(sort));
}
