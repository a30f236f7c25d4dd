import { integer } from '@/lib/read';
import { storedSetting, useStoredSetting } from '@/platform/storage';

/** The user's choice is stored as an index of this list, so the order must not change. */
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

const sortSettingOf = (listKey: string, defaultSort: MarketSort) =>
  storedSetting(listKey, integer, SORTS.indexOf(defaultSort), { of: 'phone' });

/** Returns the sort order that the user has chosen for a list, or else `defaultSort`. */
export const useMarketSort = (listKey: string, defaultSort: MarketSort = 'Normal'): MarketSort =>
  SORTS[useStoredSetting(sortSettingOf(listKey, defaultSort))] ?? 'Normal';

export const setMarketSort = (listKey: string, sort: MarketSort) =>
  sortSettingOf(listKey, 'Normal').set(SORTS.indexOf(sort));
