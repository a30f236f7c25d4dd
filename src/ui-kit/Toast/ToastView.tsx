import { Activity } from 'react';
import { createPortal } from 'react-dom';
import { useStore } from 'zustand';
import { loadWithRetry } from '@/lib/loadWithRetry';
import { lazyComponent } from '../lazyComponent';
import { toastStore } from './showToast';

/**
 * Loaded after the first screen, which shows no messages (see `preloadOverlays`). Loading is
 * repeated until it succeeds: without this component, `showToastUntilRead` would never resolve.
 */
const Message = lazyComponent(() =>
  loadWithRetry(async () => (await import('./ToastMessage')).ToastMessage),
);

/** Maximum number of unread messages above the latest one. Others appear when these are gone. */
const MAX_UNREAD = 3;

interface ToastViewProps {
  readonly isLocked: boolean;
}

/**
 * The container is always in the page, because screen readers only announce changes inside an
 * existing element.
 */
export function ToastView({ isLocked }: ToastViewProps) {
  const { toast, unread } = useStore(toastStore);
  const visibleToasts = [...unread.slice(0, MAX_UNREAD), ...(toast ? [toast] : [])];
  return createPortal(
    // `aria-atomic="false"` makes screen readers announce only the new message, not all of them.
    <div role="status" aria-live="polite" aria-atomic="false" className="toast-place">
      <Activity mode={isLocked ? 'hidden' : 'visible'}>
        {visibleToasts.map((visibleToast) => (
          <Message key={visibleToast.key} toast={visibleToast} />
        ))}
      </Activity>
    </div>,
    document.body,
  );
}
