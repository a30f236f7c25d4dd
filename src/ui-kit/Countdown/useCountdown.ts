import { useSyncExternalStore } from 'react';
import { type CountdownParts, countdownParts } from '@/lib/dates';
import { onEverySecond } from '@/platform/ticks';

const OVER = -1;

/**
 * The time left until a moment; null once it has come, or while there is none. `now` is the
 * device's clock unless given: what the exchange opens and closes goes by `serverNowMs`.
 */
export function useCountdown(
  until: number | null | undefined,
  now: () => number = Date.now,
): CountdownParts | null {
  const secondsLeft = () => {
    const left = (until ?? 0) - now();
    return left > 0 ? Math.floor(left / 1000) : OVER;
  };
  const watch = (onChange: () => void) => {
    if (secondsLeft() === OVER) return () => {};
    const stop = onEverySecond(() => {
      onChange();
      if (secondsLeft() === OVER) stop();
    });
    return stop;
  };
  const seconds = useSyncExternalStore(watch, secondsLeft);
  return seconds === OVER ? null : countdownParts(seconds * 1000);
}
