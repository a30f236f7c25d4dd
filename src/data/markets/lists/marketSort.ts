import { integer } from '@/lib/read';
import { storedChoice, useChoice } from '@/platform/storage';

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

const chosenFor = (listKey: string, usual: MarketSort) =>
  storedChoice(listKey, integer, SORTS.indexOf(usual), { of: 'phone' });

/** How the user orders a list. */
export const useMarketSort = (listKey: string, usual: MarketSort = 'Normal'): MarketSort =>
  SORTS[useChoice(chosenFor(listKey, usual))] ?? 'Normal';

export const chooseMarketSort = (listKey: string, sort: MarketSort) =>
  chosenFor(listKey, 'Normal').set(SORTS.indexOf(sort));
