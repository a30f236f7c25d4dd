/** How long ago the event that is being handled happened: a page that hangs hears of taps late. */
function heldBack(): number {
  const { event } = globalThis as { event?: Event | undefined };
  return event?.isTrusted ? Math.max(0, performance.now() - event.timeStamp) : 0;
}

/**
 * Answers how many milliseconds have gone by since the user's tap. Of the two clocks one may stand
 * still while the device sleeps, and the other can be set back: the longer time counts.
 */
export function sinceTap(): () => number {
  const late = heldBack();
  const steady = performance.now() - late;
  const wall = Date.now() - late;
  return () => Math.max(performance.now() - steady, Date.now() - wall);
}
