/*
 * Draws the pages of the store and passes the current move on to the animation. The stack may
 * already have dropped a page that still has to be seen moving, so the list to render is worked
 * out from both the pages and the move.
 */
import { useRef } from 'react';
import { useStore } from 'zustand';
import type { Page } from '../stack/Page';
import { type Move, pageStack } from '../stack/pageStack';
import { usePageMove } from './animatePageMove';
import { LazySwipeBackStrip } from './LazySwipeBackStrip';
import { StackedPage } from './StackedPage';

/**
 * Returns the pages to render, from bottom to top. Includes a closed page that is still visible
 * during an animation.
 */
function pagesToRender(pages: readonly Page[], move: Move | null): readonly Page[] {
  const isClosed = (page: Page) => !pages.some(({ key }) => key === page.key);
  if (move?.kind === 'out' && isClosed(move.page)) return [...pages, move.page];
  // A new page can take the place of the one below it: with pages A and C and a closed B as
  // `below`, the result is A, B, C, so C moves in above B.
  if (move?.kind === 'in' && isClosed(move.below)) {
    return [...pages.slice(0, -1), move.below, ...pages.slice(-1)];
  }
  return pages;
}

interface PageStackProps {
  /** For devices without a back gesture of their own. */
  readonly edgeSwipe?: boolean;
}

export function PageStack({ edgeSwipe = false }: PageStackProps) {
  const { pages, move } = useStore(pageStack);
  const element = useRef<HTMLDivElement>(null);
  usePageMove(element, move);

  const top = pages.at(-1);
  // Both pages of a move stay visible until it ends, then only the top one.
  const visible = [top?.key, move?.page.key, move?.below.key];
  return (
    <div
      ref={element}
      data-moving={move ? true : undefined}
      className="relative size-full overflow-clip bg-page"
    >
      {pagesToRender(pages, move).map((page) => (
        <StackedPage
          key={page.key}
          page={page}
          isFirst={page.key === pages[0]?.key}
          isOnTop={page.key === top?.key}
          isVisible={visible.includes(page.key)}
          isArriving={move?.kind === 'in' && move.page.key === page.key}
        />
      ))}
      {edgeSwipe && pages.length > 1 && <LazySwipeBackStrip stack={element} />}
    </div>
  );
}
