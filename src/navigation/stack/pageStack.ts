import { createStore } from 'zustand/vanilla';
import { dropPageOverlays } from '@/ui-kit/overlays/openOverlay';
import { ports } from '../ports';
import { openPage, type Page } from './Page';

/** A page on its way in or out, and the one that it covers or uncovers. */
export interface Move {
  readonly kind: 'in' | 'out';
  readonly page: Page;
  readonly below: Page;
  /** Drawn where the finger is, not by itself. */
  readonly followsFinger?: boolean;
  /** One step back: whoever taps on goes further back. */
  readonly isBack?: boolean;
}

interface PageStack {
  /** The last one is on top. Empty only before navigation has started. */
  readonly pages: readonly Page[];
  readonly move: Move | null;
}

export const pageStack = createStore<PageStack>(() => ({ pages: [], move: null }));

export const stackedPages = () => pageStack.getState().pages;
export const topPage = () => stackedPages().at(-1);

const isLock = ({ row }: Page) => row.staysOnTop === true;

/** All pages but the lock that may lie over them. */
export const openPages = () => stackedPages().filter((page) => !isLock(page));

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
 * Every change of the stack goes through here: whoever waits for a page that leaves gets its answer.
 * Whatever happens below it, only `unlocks` takes the lock away.
 */
export function changePages(
  unlocked: readonly Page[],
  { animated = true, isBack = false, unlocks = false } = {},
) {
  const before = stackedPages();
  const locks = unlocks ? [] : before.filter(isLock);
  const wanted = [...unlocked.filter((page) => !locks.includes(page)), ...locks];
  const left = before.filter((page) => !wanted.some(({ key }) => key === page.key));
  const waiting = left.flatMap((page) => page.continueTo ?? []);
  const next = ports().isSignedIn() ? waiting.pop() : undefined;
  const pages = next ? [...wanted, openPage(next.place, next.result)] : wanted;
  pageStack.setState({ pages, move: animated ? moveBetween(before, pages, isBack) : null });
  for (const { back } of left) dropPageOverlays(back);
  for (const { result } of [...left, ...waiting]) result.settle(undefined);
}

export function endMove(move: Move) {
  if (pageStack.getState().move === move) pageStack.setState({ move: null });
}
