import { useEffect, useEffectEvent, useRef } from 'react';
import { useText } from '@/texts';
import { PressableSurface } from '../PressableSurface/PressableSurface';
import { Spinner } from '../Spinner/Spinner';
import { verticalScroller } from '../scrolling/verticalScroller';

/** The next page is asked for so far before its place comes into view. */
const AHEAD = '600px';

interface ListEndProps {
  /** How many items stand above it: another page may be needed at once. */
  count: number;
  hasMore: boolean;
  loadMoreFailed: boolean;
  loadMore: () => void;
}

/** Below the last item: asks for the next page, or says that there is none. */
export function ListEnd({ count, hasMore, loadMoreFailed, loadMore }: ListEndProps) {
  const t = useText();
  const end = useRef<HTMLDivElement>(null);
  const load = useEffectEvent(loadMore);
  const isWaiting = hasMore && !loadMoreFailed;
  useEffect(() => {
    if (!end.current || !isWaiting || count === 0) return;
    const root = verticalScroller(end.current);
    const view = new IntersectionObserver(
      ([entry]) => {
        if (entry?.isIntersecting) load();
      },
      { root, rootMargin: AHEAD },
    );
    view.observe(end.current);
    return () => view.disconnect();
  }, [isWaiting, count]);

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
