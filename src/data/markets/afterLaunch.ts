import { serverNowMs } from '@/net/http';
import { onEverySecond } from '@/platform/ticks';

/** After a launch the exchange takes a moment to put its lists in order. */
const LAUNCH_DELAY_MS = 500;

/** Calls soon after one of them has opened. Answers how to stop watching for that. */
export function afterLaunch(
  listed: () => Iterable<{ readonly openTime: number }>,
  onLaunch: () => unknown,
): () => void {
  let last = serverNowMs();
  return onEverySecond(() => {
    const now = serverNowMs();
    const isLaunch = [...listed()].some(({ openTime }) => openTime > last && openTime <= now);
    if (isLaunch) setTimeout(onLaunch, LAUNCH_DELAY_MS);
    last = now;
  });
}
