import { createContext, use } from 'react';

interface PageHandle {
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
  close(value?: unknown): void;
}

export const PageContext = createContext<PageHandle | null>(null);

/** The page that a component stands on. */
export function usePage(): PageHandle {
  const page = use(PageContext);
  if (!page) throw new Error('usePage is for components within a page');
  return page;
}
