import { createStore } from 'zustand/vanilla';
import { removePageOverlays } from '@/ui-kit/overlays/openOverlay';
import { ports } from '../ports';
import { createPage, type Page } from './Page';

/** Animation of a page that moves in over another page, or out from above it. */
export interface Move {
  readonly kind: 'in' | 'out';
  readonly page: Page;
  readonly below: Page;
  /** Whether the page follows the user's finger. */
  readonly followsFinger?: boolean;
  /**
   * Whether the user has gone back one page. Further quick taps on the back button must then work,
   * and aren't blocked.
   */
  readonly isBack?: boolean;
}

interface PageStack {
  /** The last page is on top. Empty only until navigation has started. */
  readonly pages: readonly Page[];
  readonly move: Move | null;
}

export const pageStack = createStore<PageStack>(() => ({ pages: [], move: null }));

export const stackedPages = () => pageStack.getState().pages;
export const topPage = () => stackedPages().at(-1);

const isLock = ({ definition }: Page) => definition.staysOnTop === true;

/** Returns all pages except the lock screen. */
export const pagesBelowLock = () => stackedPages().filter((page) => !isLock(page));

function moveBetween(
  before: readonly Page[],
  after: readonly Page[],
  isBack: boolean,
): Move | null {
  const [from, to] = [before.at(-1), after.at(-1)];
  if (!from || !to || from.key === to.key) return null;
  return before.some((page) => page.key === to.key)
    ? { kind: 'out', page: from, below: to, isBack }
    : { kind: 'in', page: to, below: from };
}

/**
 * Sets the open pages, and resolves the results of those that were closed. After a sign-in, also
 * opens the page for which the user had to sign in. The lock screen stays on top unless `unlocks`
 * is set.
 */
export function changePages(
  newPages: readonly Page[],
  { animated = true, isBack = false, unlocks = false } = {},
) {
  const before = stackedPages();
  const lockScreens = unlocks ? [] : before.filter(isLock);
  const pagesWithLock = [...newPages.filter((page) => !lockScreens.includes(page)), ...lockScreens];
  const closed = before.filter((page) => !pagesWithLock.some(({ key }) => key === page.key));
  const destinations = closed.flatMap((page) => page.continueTo ?? []);
  const destination = ports().isSignedIn() ? destinations.pop() : undefined;
  const pages = destination
    ? [...pagesWithLock, createPage(destination.place, destination.result)]
    : pagesWithLock;
  pageStack.setState({ pages, move: animated ? moveBetween(before, pages, isBack) : null });
  for (const { backLayer } of closed) removePageOverlays(backLayer);
  for (const { result } of [...closed, ...destinations]) result.settle(undefined);
}

export function endMove(move: Move) {
  if (pageStack.getState().move === move) pageStack.setState({ move: null });
}
