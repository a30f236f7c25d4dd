import { serverNowMs } from '@/net/http';
import { onEverySecond } from '@/platform/ticks';

/** After a launch the exchange takes a moment to put its lists in order. */
const LAUNCH_DELAY_MS = 500;

/**
 * Calls soon after some of them have opened; `atOnce` hears which, in the same second. Answers how to stop
 * watching for that.
 */
export function afterLaunch<T extends { readonly openTime: number }>(
  listed: () => Iterable<T>,
  onLaunch: () => unknown,
  atOnce?: (opened: readonly T[]) => void,
): () => void {
  let last = serverNowMs();
  return onEverySecond(() => {
    const now = serverNowMs();
    const opened = [...listed()].filter(({ openTime }) => openTime > last && openTime <= now);
    last = now;
    if (opened.length === 0) return;
    atOnce?.(opened);
    setTimeout(onLaunch, LAUNCH_DELAY_MS);
  });
}
