import { useEffect, useLayoutEffect, useRef } from 'react';
import { useStore } from 'zustand';
import { isNativeShell } from '@/platform/shell';
import type { WebPageView } from '@/platform/webPage';
import { openOverlays } from '@/ui-kit/overlays/openOverlays';
import { sight, toastStore } from '@/ui-kit/Toast/showToast';

export interface PagePlaceProps {
  readonly page: Pick<WebPageView, 'show' | 'say'>;
  /** False while another page lies over this one. */
  readonly isOnTop: boolean;
  readonly testId?: string | undefined;
}

/** Each as it comes; what came of something waits, here too, until somebody can look. */
function passOnMessages(page: Pick<WebPageView, 'say'>): () => void {
  const canLook = () => sight.getState().isFree;
  const sayNews = () => {
    const { toast, unread } = toastStore.getState();
    const news = [...unread, toast].flatMap((one) => (one?.onRead ? one.text : []));
    if (canLook() && news.length > 0) page.say(news.join('\n'));
  };
  sayNews();
  const ends = [
    sight.subscribe(sayNews),
    toastStore.subscribe(({ toast }, last) => {
      if (toast && toast !== last.toast && canLook()) page.say(toast.text);
    }),
  ];
  return () => ends.forEach((end) => void end());
}

/**
 * Where the web page stands. A phone draws it over the whole app: there it gives way to what opens
 * above it, and shows the app's messages itself.
 */
export function PagePlace({ page, isOnTop, testId }: PagePlaceProps) {
  const place = useRef<HTMLDivElement>(null);
  const isFree = useStore(openOverlays) === 0 && isOnTop;
  const isShown = isFree || !isNativeShell();
  useLayoutEffect(() => {
    if (!isShown) return;
    page.show(place.current);
    return () => page.show(null);
  }, [page, isShown]);
  useEffect(() => (isShown ? passOnMessages(page) : undefined), [page, isShown]);
  return <div ref={place} data-testid={testId} className="min-h-0 flex-1" />;
}
