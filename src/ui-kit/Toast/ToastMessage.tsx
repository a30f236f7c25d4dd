import { CircleAlert, CircleCheck, Info, type LucideIcon } from 'lucide-react';
import { useEffect, useRef } from 'react';
import { watchForeground } from '@/platform/appLifecycle';
import { Icon } from '../Icon';
import { useTopBlocks } from '../LoadingOverlay/useTopBlocks';
import { hideToast, markToastRead, type Toast, type ToastKind } from './showToast';
import { SEEN_MS } from './untilAppVisible';

const ICONS: Record<ToastKind, LucideIcon | null> = {
  plain: null,
  success: CircleCheck,
  warning: CircleAlert,
  info: Info,
};

const MIN_DISPLAY_MS = 2_000;
/**
 * Returns for how long to display a text. The outcome of an order takes longer to read than "Done".
 */
const displayTimeOf = (text: string) =>
  Math.min(Math.max(MIN_DISPLAY_MS, text.length * 60), 2 * MIN_DISPLAY_MS);

export function ToastMessage({ toast }: { readonly toast: Toast }) {
  const time = displayTimeOf(toast.text);
  const box = useRef<HTMLDivElement>(null);
  const isCovered = useTopBlocks().some(({ lateText }) => lateText !== null);
  // The time runs only while the user can see the message: not while the app is in the background
  // or locked, or while a loading overlay with its own text covers the message.
  useEffect(() => {
    if (isCovered) return;
    const timers = new Set<ReturnType<typeof setTimeout>>();
    const stopTimers = () => timers.forEach(clearTimeout);
    const stopWatching = watchForeground((isForeground) => {
      stopTimers();
      if (!isForeground) return;
      for (const animation of box.current?.getAnimations() ?? []) animation.currentTime = 0;
      timers.add(setTimeout(() => markToastRead(toast), SEEN_MS * (time / MIN_DISPLAY_MS)));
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
