import { CircleAlert, CircleCheck, Info, type LucideIcon } from 'lucide-react';
import { Activity, useEffect, useRef } from 'react';
import { createPortal } from 'react-dom';
import { useStore } from 'zustand';
import { watchForeground } from '@/platform/appLifecycle';
import { Icon } from '../Icon';
import { useHoldsOnTop } from '../LoadingOverlay/useHoldsOnTop';
import { hideToast, noteRead, type Toast, type ToastKind, toastStore } from './showToast';
import { SEEN_MS } from './untilInSight';

const ICONS: Record<ToastKind, LucideIcon | null> = {
  plain: null,
  success: CircleCheck,
  warning: CircleAlert,
  info: Info,
};

const SHOWN_MS = 2_000;
/** Above the latest: others follow when those have gone. */
const MOST_UNREAD = 3;

/** What names an order and what came of it takes longer to read than "Done". */
const timeFor = (text: string) => Math.min(Math.max(SHOWN_MS, text.length * 60), 2 * SHOWN_MS);

function Message({ toast }: { readonly toast: Toast }) {
  const time = timeFor(toast.text);
  const box = useRef<HTMLDivElement>(null);
  const isCovered = useHoldsOnTop().some(({ about }) => about !== null);
  // Its time runs only while somebody can see it: not behind another app, the lock, or a cover that says more.
  useEffect(() => {
    if (isCovered) return;
    const timers = new Set<ReturnType<typeof setTimeout>>();
    const stopTimers = () => timers.forEach(clearTimeout);
    const stopWatching = watchForeground((isInFront) => {
      stopTimers();
      if (!isInFront) return;
      for (const fading of box.current?.getAnimations() ?? []) fading.currentTime = 0;
      timers.add(setTimeout(() => noteRead(toast), SEEN_MS * (time / SHOWN_MS)));
      timers.add(setTimeout(() => hideToast(toast), time));
    });
    return () => {
      stopWatching();
      stopTimers();
    };
  }, [toast, time, isCovered]);
  const icon = ICONS[toast.kind];
  return (
    <div ref={box} className="toast" style={{ animationDuration: `${time}ms` }}>
      {icon && <Icon icon={icon} size={35} />}
      <p className="min-w-0 break-words">{toast.text}</p>
    </div>
  );
}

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
