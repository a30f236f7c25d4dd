import { Activity, type ReactNode, useEffect, useLayoutEffect, useRef } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

/** Whether a sheet covers the whole page except its upper edge. */
const isPageCovered = createStore(() => false);

/** Called by the sheet, to pause the page behind it while `covers` is true. */
export function usePausePageBehind(covers: boolean) {
  useEffect(() => {
    if (!covers) return;
    isPageCovered.setState(true, true);
    return () => isPageCovered.setState(false, true);
  }, [covers]);
}

/**
 * Keeps a paused page visible. React hides it with `display: none`, and does so again whenever it
 * updates the page.
 */
function keepVisible(page: HTMLElement) {
  const show = () => {
    if (page.style.display === 'none') page.style.setProperty('display', 'block', 'important');
  };
  show();
  const styleObserver = new MutationObserver(show);
  styleObserver.observe(page, { attributeFilter: ['style'] });
  return () => styleObserver.disconnect();
}

interface PausedBehindSheetProps {
  className?: string;
  children: ReactNode;
}

/**
 * Pauses a page while a `TwoHeightSheet` covers it, as if another page were on top. Otherwise the
 * page's live prices and carousels would slow down the sheet. The page remains visible above the
 * sheet's edge.
 */
export function PausedBehindSheet({ className, children }: PausedBehindSheetProps) {
  const isPaused = useStore(isPageCovered);
  const container = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const page = container.current?.firstElementChild;
    return isPaused && page instanceof HTMLElement ? keepVisible(page) : undefined;
  }, [isPaused]);
  return (
    <div ref={container} className="contents">
      <Activity mode={isPaused ? 'hidden' : 'visible'}>
        <div className={className}>{children}</div>
      </Activity>
    </div>
  );
}
