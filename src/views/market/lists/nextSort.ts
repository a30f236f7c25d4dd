import type { MarketSort } from '@/data/markets';

export type SortColumn = 'Name' | 'Vol' | 'Price' | 'Rise';

/** A column is sorted from the top, from the bottom, and not at all. */
export function nextSort(column: SortColumn, current: MarketSort): MarketSort {
  if (current === `${column}_Descending`) return `${column}_Ascending`;
  return current === `${column}_Ascending` ? 'Normal' : `${column}_Descending`;
}
