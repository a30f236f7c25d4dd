/**
 * Answers how many milliseconds have gone by since this call. Of the two clocks one may stand still
 * while the device sleeps, and the other can be set back: the longer time counts.
 */
export function stopwatch(): () => number {
  const steady = performance.now();
  const wall = Date.now();
  return () => Math.max(performance.now() - steady, Date.now() - wall);
}
