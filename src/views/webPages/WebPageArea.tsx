import { useEffect, useLayoutEffect, useRef } from 'react';
import { useStore } from 'zustand';
import { isNativeShell } from '@/platform/shell';
import type { WebPageView } from '@/platform/webPage';
import { openOverlayCount } from '@/ui-kit/overlays/openOverlayCount';
import { appVisibility, toastStore } from '@/ui-kit/Toast/showToast';

export interface WebPageAreaProps {
  readonly page: Pick<WebPageView, 'show' | 'say'>;
  /** False while another page covers this one. */
  readonly isOnTop: boolean;
  readonly testId?: string | undefined;
}

/**
 * Passes the app's messages on to the web page as they appear. The outcome of an action waits until
 * the app is unlocked and in the foreground.
 */
function passOnMessages(page: Pick<WebPageView, 'say'>): () => void {
  const canLook = () => appVisibility.getState().isVisible;
  const sayNews = () => {
    const { toast, unread } = toastStore.getState();
    const news = [...unread, toast].flatMap((one) => (one?.onRead ? one.text : []));
    if (canLook() && news.length > 0) page.say(news.join('\n'));
  };
  sayNews();
  const ends = [
    appVisibility.subscribe(sayNews),
    toastStore.subscribe(({ toast }, last) => {
      if (toast && toast !== last.toast && canLook()) page.say(toast.text);
    }),
  ];
  return () => ends.forEach((end) => void end());
}

/**
 * Area in which a web page is displayed. On phones, the web page covers the whole app. So it's
 * hidden while something else is open above it, and has to display the app's messages itself.
 */
export function WebPageArea({ page, isOnTop, testId }: WebPageAreaProps) {
  const place = useRef<HTMLDivElement>(null);
  const isFree = useStore(openOverlayCount) === 0 && isOnTop;
  const isShown = isFree || !isNativeShell();
  useLayoutEffect(() => {
    if (!isShown) return;
    page.show(place.current);
    return () => page.show(null);
  }, [page, isShown]);
  useEffect(() => (isShown ? passOnMessages(page) : undefined), [page, isShown]);
  return <div ref={place} data-testid={testId} className="min-h-0 flex-1" />;
}
