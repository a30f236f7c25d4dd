import { createContext, use } from 'react';
import type { PageAnswer, RoutePath } from '../routes/routeTable';

interface PageHandle<Answer = unknown> {
  /** Stays the same as long as the page is open, whatever is built anew on it. */
  readonly key: string;
  /** Done when the page has been closed, by whomever. */
  readonly closed: Promise<unknown>;
  readonly location: string;
  /** False while another page lies over this one. */
  readonly isOnTop: boolean;
  /** False on the first page: there is nothing to go back to. */
  readonly canClose: boolean;
  /** Closes this page, and no other, with the value that its opener waits for. */
  close(answer?: Answer): void;
}

export const PageContext = createContext<PageHandle | null>(null);

/** The page that a component stands on. One that answers is named: `usePage<'/assetSearch'>()`. */
export function usePage<P extends RoutePath = never>(): PageHandle<PageAnswer<P>> {
  const page = use(PageContext);
  if (!page) throw new Error('usePage is for components within a page');
  return page;
}
