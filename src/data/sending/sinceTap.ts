import { stopwatch } from '@/lib/stopwatch';

/** A tap is meant for its moment: a page that slept on it must not act on waking. */
export const TAP_COUNTS_MS = 2000;

/**
 * For so long an answer is waited for that decides about money, as long as the app is in front: what has
 * come before would be the page itself.
 */
export const DECIDING_MS = 10_000;

const ageOf = ({ timeStamp }: Event) => Math.max(0, performance.now() - timeStamp);

let clickHeldBack = 0;
/** A form is sent by an event of its own, which is made only when the page hears of the tap. */
globalThis.addEventListener?.(
  'click',
  (click) => {
    clickHeldBack = ageOf(click);
  },
  { capture: true },
);

/** How long ago the event that is being handled happened: a page that hangs hears of taps late. */
function heldBack(): number {
  const { event } = globalThis as { event?: Event | undefined };
  if (!event?.isTrusted) return 0;
  return event.type === 'submit' ? clickHeldBack : ageOf(event);
}

/** When the event that is being handled happened, on the clock of `performance.now()`; else the present. */
export const tapTime = () => performance.now() - heldBack();

/** Answers how many milliseconds have gone by since the user's tap. */
export function sinceTap(): () => number {
  const late = heldBack();
  const sinceHeard = stopwatch();
  return () => late + sinceHeard();
}
