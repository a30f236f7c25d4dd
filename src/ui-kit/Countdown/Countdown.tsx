import { Fragment, useSyncExternalStore } from 'react';
import { type CountdownParts, countdownParts } from '@/lib/dates';
import { zeroPaddedText } from '@/lib/text/zeroPaddedText';
import { onEverySecond } from '@/platform/ticks';

const PARTS = ['days', 'hours', 'minutes', 'seconds'] as const;

const BOXES = {
  large: 'min-w-13 rounded-lg border px-2 py-2 text-center font-bold text-24',
  small: 'h-7 min-w-7 rounded-md bg-fill px-1 text-center font-semibold text-12 leading-7',
};

interface CountdownProps {
  /** End of the countdown, as a timestamp in milliseconds. */
  until: number | null | undefined;
  /** Clock to use, such as `serverNowMs`. Defaults to the clock of the device. */
  now?: () => number;
  /**
   * Whether each number has its own box, for panels with little other content. `small` for cards.
   */
  boxed?: boolean | 'small';
  /** Text after the number of days. */
  dayUnit?: string;
  /** Minimum number of digits for the days. */
  minDayDigits?: 1 | 2;
  className?: string;
}

/** Shows the remaining time as "01 D 02 : 03 : 04", and nothing once it is over. */
export function Countdown({
  until,
  now,
  boxed = false,
  dayUnit = 'D',
  minDayDigits = 2,
  className = '',
}: CountdownProps) {
  const remaining = useCountdown(until, now);
  if (!remaining) return null;
  const box = boxed ? BOXES[boxed === 'small' ? 'small' : 'large'] : '';
  return (
    <span
      role="timer"
      dir="ltr"
      className={`inline-flex items-center font-medium tabular-nums ${boxed === true ? 'gap-1.5' : 'gap-0.75'} ${className}`}
    >
      {PARTS.map((part) => (
        <Fragment key={part}>
          <span className={box}>
            {zeroPaddedText(remaining[part], part === 'days' ? minDayDigits : 2)}
          </span>
          {part !== 'seconds' && (
            <span className="text-tertiary">{part === 'days' ? dayUnit : ':'}</span>
          )}
        </Fragment>
      ))}
    </span>
  );
}

const OVER = -1;

/**
 * Returns the time left, or null if it is over or `until` isn't set. For times set by the exchange,
 * pass `serverNowMs` as `now`.
 */
function useCountdown(
  until: number | null | undefined,
  now: () => number = Date.now,
): CountdownParts | null {
  const secondsLeft = () => {
    const remaining = (until ?? 0) - now();
    return remaining > 0 ? Math.floor(remaining / 1000) : OVER;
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
