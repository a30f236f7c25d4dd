import { useEffect, useEffectEvent, useRef } from 'react';
import { useText } from '@/texts';
import { PressableSurface } from '../PressableSurface/PressableSurface';
import { Spinner } from '../Spinner/Spinner';
import { verticalScroller } from '../scrolling/verticalScroller';

/** The next page is asked for so far before its place comes into view. */
const AHEAD = '600px';
const AGAIN_MS = 300;

interface ListEndProps {
  hasMore: boolean;
  loadMoreFailed: boolean;
  loadMore: () => void;
}

/** Below the last item: asks for the next page, or says that there is none. */
export function ListEnd({ hasMore, loadMoreFailed, loadMore }: ListEndProps) {
  const t = useText();
  const end = useRef<HTMLDivElement>(null);
  const load = useEffectEvent(loadMore);
  const isWaiting = hasMore && !loadMoreFailed;
  useEffect(() => {
    if (!end.current || !isWaiting) return;
    let again = 0;
    const view = new IntersectionObserver(
      ([entry]) => {
        clearInterval(again);
        if (!entry?.isIntersecting) return;
        load();
        // A short page leaves the end in view, and during a refresh the list takes no orders.
        again = window.setInterval(() => load(), AGAIN_MS);
      },
      { root: verticalScroller(end.current), rootMargin: AHEAD },
    );
    view.observe(end.current);
    return () => {
      view.disconnect();
      clearInterval(again);
    };
  }, [isWaiting]);

  return (
    <div ref={end} className="flex h-12 items-center justify-center text-12 text-tertiary">
      {isWaiting && <Spinner size={16} />}
      {!hasMore && t('common_noMoreData')}
      {hasMore && loadMoreFailed && (
        <PressableSurface onClick={loadMore} className="h-11 rounded-lg px-4 text-accent">
          {t('common_loadError')}
        </PressableSurface>
      )}
    </div>
  );
}
