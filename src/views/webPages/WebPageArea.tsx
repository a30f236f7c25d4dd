import { useEffect, useLayoutEffect, useRef } from 'react';
import { useStore } from 'zustand';
import { isNativeShell } from '@/platform/shell';
import type { WebPageView } from '@/platform/webPage';
import { openOverlayCount } from '@/ui-kit/overlays/openOverlayCount';
import { appVisibility, toastStore } from '@/ui-kit/Toast/showToast';

export interface WebPageAreaProps {
  readonly page: Pick<WebPageView, 'show' | 'showMessage'>;
  /** False while another page covers this one. */
  readonly isOnTop: boolean;
  readonly testId?: string | undefined;
}

/**
 * Passes the app's messages on to the web page as they appear. The outcome of an action waits until
 * the app is unlocked and in the foreground.
 */
function passOnMessages(page: Pick<WebPageView, 'showMessage'>): () => void {
  const isAppVisible = () => appVisibility.getState().isVisible;
  const showUnread = () => {
    const { toast, unread } = toastStore.getState();
    const unreadTexts = [...unread, toast].flatMap((message) =>
      message?.onRead ? message.text : [],
    );
    if (isAppVisible() && unreadTexts.length > 0) page.showMessage(unreadTexts.join('\n'));
  };
  showUnread();
  const unsubscribers = [
    appVisibility.subscribe(showUnread),
    toastStore.subscribe(({ toast }, previous) => {
      if (toast && toast !== previous.toast && isAppVisible()) page.showMessage(toast.text);
    }),
  ];
  return () => unsubscribers.forEach((unsubscribe) => void unsubscribe());
}

/**
 * Area in which a web page is displayed. On phones, the web page covers the whole app. So it's
 * hidden while something else is open above it, and has to display the app's messages itself.
 */
export function WebPageArea({ page, isOnTop, testId }: WebPageAreaProps) {
  const container = useRef<HTMLDivElement>(null);
  const isUncovered = useStore(openOverlayCount) === 0 && isOnTop;
  const isVisible = isUncovered || !isNativeShell();
  useLayoutEffect(() => {
    if (!isVisible) return;
    page.show(container.current);
    return () => page.show(null);
  }, [page, isVisible]);
  useEffect(() => (isVisible ? passOnMessages(page) : undefined), [page, isVisible]);
  return <div ref={container} data-testid={testId} className="min-h-0 flex-1" />;
}
