const pending = new Map<string, ReturnType<typeof setTimeout>>();

/**
 * Runs `action` after `delay` milliseconds, unless another call with the same key replaces it. With
 * a delay of 0, runs it immediately.
 */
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
