import { serverNowMs } from '@/net/http';
import { onEverySecond } from '@/platform/ticks';

/** Time that the exchange needs to update its lists after a launch. */
const LAUNCH_DELAY_MS = 500;

/**
 * Watches a list for symbols that open for trading. Calls `onOpened` with them immediately, and
 * `reload` after `LAUNCH_DELAY_MS`, when the exchange has updated its lists. Returns the function
 * that stops watching.
 */
export function watchLaunches<T extends { readonly openTime: number }>(
  getSymbols: () => Iterable<T>,
  reload: () => unknown,
  onOpened?: (opened: readonly T[]) => void,
): () => void {
  let lastCheck = serverNowMs();
  return onEverySecond(() => {
    const now = serverNowMs();
    const opened = [...getSymbols()].filter(
      ({ openTime }) => openTime > lastCheck && openTime <= now,
    );
    lastCheck = now;
    if (opened.length === 0) return;
    onOpened?.(opened);
    setTimeout(reload, LAUNCH_DELAY_MS);
  });
}
