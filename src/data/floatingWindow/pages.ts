import type { WindowSymbol } from '@/windowPage/protocol';
import type { WindowConfig } from './windowConfig';

type PageView = Pick<WindowConfig, 'mode' | 'currentPage' | 'itemsPerPage'>;

/**
 * Up to `SHORT_LIST` pairs, all get live prices. Up to `LONG_LIST` pairs, only the current page and
 * its neighbours do, and beyond that only the current page.
 */
const SHORT_LIST = 10;
const LONG_LIST = 30;

const pageSizeOf = ({ mode, itemsPerPage }: PageView) => (mode === 'mini' ? 1 : itemsPerPage);

/** Returns the page to show after the number of pairs or the page size has changed. */
export const clampPage = (view: PageView, count: number): number =>
  Math.min(view.currentPage, Math.max(Math.ceil(count / pageSizeOf(view)), 1) - 1);

/**
 * Returns the pairs that need live prices: those in view, and those that the next tap may bring
 * into view.
 */
export function itemsToFollow(
  view: PageView,
  items: readonly WindowSymbol[],
): readonly WindowSymbol[] {
  const { mode, currentPage } = view;
  if (mode === 'edge') return [];
  const size = pageSizeOf(view);
  const start = currentPage * size;
  if (mode === 'mini' || items.length > LONG_LIST) return items.slice(start, start + size);
  return items.length <= SHORT_LIST
    ? items
    : items.slice(Math.max(start - size, 0), start + 2 * size);
}
