import { Activity, type ReactNode, useEffect, useLayoutEffect, useRef } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

/** Whether a sheet lies over all but the upper edge of the page. */
const isPageCovered = createStore(() => false);

/** For the sheet. */
export function useCoversPage(covers: boolean) {
  useEffect(() => {
    if (!covers) return;
    isPageCovered.setState(true, true);
    return () => isPageCovered.setState(false, true);
  }, [covers]);
}

/** React hides what rests, and does so again each time that it has worked on it. */
function keepInSight(page: HTMLElement) {
  const show = () => {
    if (page.style.display === 'none') page.style.setProperty('display', 'block', 'important');
  };
  show();
  const changes = new MutationObserver(show);
  changes.observe(page, { attributeFilter: ['style'] });
  return () => changes.disconnect();
}

interface RestsBehindSheetProps {
  className?: string;
  children: ReactNode;
}

/**
 * Behind a sheet that covers it a page rests as it does behind another page: its prices and slides would
 * take the processor's time from what is read on the sheet. It stays in view, above the sheet's edge.
 */
export function RestsBehindSheet({ className, children }: RestsBehindSheetProps) {
  const isResting = useStore(isPageCovered);
  const place = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const page = place.current?.firstElementChild;
    return isResting && page instanceof HTMLElement ? keepInSight(page) : undefined;
  }, [isResting]);
  return (
    <div ref={place} className="contents">
      <Activity mode={isResting ? 'hidden' : 'visible'}>
        <div className={className}>{children}</div>
      </Activity>
    </div>
  );
}
