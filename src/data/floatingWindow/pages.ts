import type { WindowSymbol } from '@/windowPage/protocol';
import type { WindowConfig } from './windowConfig';

type View = Pick<WindowConfig, 'mode' | 'currentPage' | 'itemsPerPage'>;

/** Up to here all pairs are kept live; a longer list where it is turned to. */
const SHORT = 10;
const LONG = 30;

const pageSizeOf = ({ mode, itemsPerPage }: View) => (mode === 'mini' ? 1 : itemsPerPage);

/** The page that is shown once the list, or the size of a page, has changed. */
export const lastingPage = (view: View, count: number): number =>
  Math.min(view.currentPage, Math.max(Math.ceil(count / pageSizeOf(view)), 1) - 1);

/** The pairs that need live prices: what is in view, and what a tap would bring into view. */
export function itemsToFollow(view: View, items: readonly WindowSymbol[]): readonly WindowSymbol[] {
  const { mode, currentPage } = view;
  if (mode === 'edge') return [];
  const size = pageSizeOf(view);
  const from = currentPage * size;
  if (mode === 'mini' || items.length > LONG) return items.slice(from, from + size);
  return items.length <= SHORT ? items : items.slice(Math.max(from - size, 0), from + 2 * size);
}
