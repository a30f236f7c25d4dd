import { CircleAlert, CircleCheck, Info, type LucideIcon } from 'lucide-react';
import { useEffect } from 'react';
import { createPortal } from 'react-dom';
import { useStore } from 'zustand';
import { watchForeground } from '@/platform/appLifecycle';
import { Icon } from '../Icon';
import { type ToastKind, toastStore } from './showToast';

const ICONS: Record<ToastKind, LucideIcon | null> = {
  plain: null,
  success: CircleCheck,
  warning: CircleAlert,
  info: Info,
};

const SHOWN_MS = 2_000;
const SEEN_MS = 700;

/** What names an order and what came of it takes longer to read than "Done". */
const timeFor = (text: string) => Math.min(Math.max(SHOWN_MS, text.length * 60), 2 * SHOWN_MS);

/** The place is always there, so that screen readers notice what appears in it. */
export function ToastView() {
  const { toast } = useStore(toastStore);
  // Its time begins when somebody can read it: neither behind another app nor behind the app's lock.
  useEffect(() => {
    if (!toast) return;
    const timers = new Set<ReturnType<typeof setTimeout>>();
    const stopTimers = () => timers.forEach(clearTimeout);
    const stopWatching = watchForeground((isInFront) => {
      stopTimers();
      if (!isInFront) return;
      timers.add(setTimeout(toast.onRead, SEEN_MS));
      timers.add(setTimeout(() => toastStore.setState({ toast: null }), timeFor(toast.text)));
    });
    return () => {
      stopWatching();
      stopTimers();
    };
  }, [toast]);
  const icon = toast && ICONS[toast.kind];
  return createPortal(
    <div role="status" aria-live="polite" className="toast-place">
      {toast && (
        <div
          key={toast.key}
          className="toast"
          style={{ animationDuration: `${timeFor(toast.text)}ms` }}
        >
          {icon && <Icon icon={icon} size={35} />}
          <p className="min-w-0 break-words">{toast.text}</p>
        </div>
      )}
    </div>,
    document.body,
  );
}
