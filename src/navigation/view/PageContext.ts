import { createContext, use } from 'react';
import type { PageReturnValue, RoutePath } from '../routes/routeTable';

interface PageHandle<ReturnValue = unknown> {
  /** Stays the same while the page is open, even if its content is remounted. */
  readonly key: string;
  /** Resolves when the page is closed, whatever closes it. */
  readonly closed: Promise<unknown>;
  readonly location: string;
  /** False while another page covers this one. */
  readonly isOnTop: boolean;
  /** False on the first page, as there is nothing to go back to. */
  readonly canClose: boolean;
  /**
   * Closes this page, even if another one is on top, and returns `value` to the code that opened
   * it.
   */
  close(value?: ReturnValue): void;
}

export const PageContext = createContext<PageHandle | null>(null);

/**
 * Returns the page that contains the component. Name the page if it is closed with a value:
 * `usePage<'/assetSearch'>()`.
 */
export function usePage<P extends RoutePath = never>(): PageHandle<PageReturnValue<P>> {
  const page = use(PageContext);
  if (!page) throw new Error('usePage must be called inside a page');
  return page;
}
