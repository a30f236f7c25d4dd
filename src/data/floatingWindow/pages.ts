import type { WindowSymbol } from '@/windowPage/protocol';
import type { WindowConfig } from './windowConfig';

type PageView = Pick<WindowConfig, 'mode' | 'currentPage' | 'itemsPerPage'>;

/**
 * In normal mode, a list of up to `SHORT_LIST` symbols gets live prices for all of them. Up to
 * `LONG_LIST` symbols, only the current page and its neighbours get them, and beyond that only the
 * current page.
 */
const SHORT_LIST = 10;
const LONG_LIST = 30;

const pageSizeOf = ({ mode, itemsPerPage }: PageView) => (mode === 'mini' ? 1 : itemsPerPage);

/** Returns the page to show after the number of symbols or the page size has changed. */
export const clampPage = (view: PageView, count: number): number =>
  Math.min(view.currentPage, Math.max(Math.ceil(count / pageSizeOf(view)), 1) - 1);

/**
 * Returns the symbols that need live prices. In normal mode, these can include other pages, so that
 * their prices are there when the user turns to them.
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
