/**
 * Returns a function that returns the milliseconds since this call. `performance.now()` can stop
 * while the device is asleep, and `Date.now()` can be set back, so the longer of both times counts.
 */
export function stopwatch(): () => number {
  const steady = performance.now();
  const wall = Date.now();
  return () => Math.max(performance.now() - steady, Date.now() - wall);
}
