import { stopwatch } from '@/lib/stopwatch';

/**
 * Time after a tap in which the request must be sent, otherwise it is dropped. A page that was
 * suspended after the tap must not send anything when it wakes up.
 */
export const MAX_TAP_AGE_MS = 2000;

/**
 * Replaces `MAX_TAP_AGE_MS` for actions with `Action.hasSlowCheck`, whose last check needs more
 * time. They are also dropped if the app goes to the background.
 */
export const SLOW_CHECK_LIMIT_MS = 10_000;

const ageOf = ({ timeStamp }: Event) => Math.max(0, performance.now() - timeStamp);

let clickDelay = 0;
/**
 * The `submit` event of a form is created only when the page handles the click, so its timestamp
 * doesn't show when the user tapped.
 */
globalThis.addEventListener?.(
  'click',
  (click) => {
    clickDelay = ageOf(click);
  },
  { capture: true },
);

/** Returns how many milliseconds ago the current event occurred. A busy page handles taps late. */
function eventDelay(): number {
  const { event } = globalThis as { event?: Event | undefined };
  if (!event?.isTrusted) return 0;
  return event.type === 'submit' ? clickDelay : ageOf(event);
}

/**
 * Returns when the current event occurred, on the clock of `performance.now()`. Without an event,
 * returns the current time.
 */
export const tapTime = () => performance.now() - eventDelay();

/** Returns a function that returns the milliseconds since the user's tap. */
export function startTapStopwatch(): () => number {
  const delay = eventDelay();
  const sinceHandled = stopwatch();
  return () => delay + sinceHandled();
}
