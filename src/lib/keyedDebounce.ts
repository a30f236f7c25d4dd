const pending = new Map<string, ReturnType<typeof setTimeout>>();

/** Runs the last action of a burst, `delay` milliseconds after it; at once when the delay is 0. */
export function keyedDebounce(key: string, delay: number, action: () => void) {
  clearTimeout(pending.get(key));
  pending.delete(key);
  if (delay === 0) {
    action();
    return;
  }
  const timer = setTimeout(() => {
    pending.delete(key);
    action();
  }, delay);
  pending.set(key, timer);
}
