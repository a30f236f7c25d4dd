import { Activity } from 'react';
import { createPortal } from 'react-dom';
import { useStore } from 'zustand';
import { loadForSure } from '@/lib/loadForSure';
import { lazyExtra } from '../lazyExtra';
import { toastStore } from './showToast';

/** The first screen says nothing: see `preloadOverlays`. What nobody could read would never be over. */
const Message = lazyExtra(() => loadForSure(async () => (await import('./Message')).Message));

/** Above the latest: others follow when those have gone. */
const MOST_UNREAD = 3;

interface ToastViewProps {
  readonly isLocked: boolean;
}

/** The place is always there, so that screen readers notice what appears in it. */
export function ToastView({ isLocked }: ToastViewProps) {
  const { toast, unread } = useStore(toastStore);
  const shown = [...unread.slice(0, MOST_UNREAD), ...(toast ? [toast] : [])];
  return createPortal(
    // Each is heard once, and not all of them with each new one.
    <div role="status" aria-live="polite" aria-atomic="false" className="toast-place">
      <Activity mode={isLocked ? 'hidden' : 'visible'}>
        {shown.map((one) => (
          <Message key={one.key} toast={one} />
        ))}
      </Activity>
    </div>,
    document.body,
  );
}
