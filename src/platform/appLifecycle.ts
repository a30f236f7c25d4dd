/**
 * Returns whether the app is in the foreground. `document.hidden` works in the native shell too.
 */
export const isForeground = () => typeof document === 'undefined' || !document.hidden;

/**
 * Calls the listener immediately with the current state, and again whenever the app goes to the
 * background or comes back. Returns the function that removes the listener.
 */
export function watchForeground(listener: (foreground: boolean) => void): () => void {
  let last = isForeground();
  const onChange = () => {
    if (isForeground() === last) return;
    last = !last;
    listener(last);
  };
  globalThis.document?.addEventListener('visibilitychange', onChange);
  listener(last);
  return () => globalThis.document?.removeEventListener('visibilitychange', onChange);
}

/**
 * Records whether the app goes to the background from now on. A pending tap must not take effect
 * then, because the user has stopped looking at the screen.
 */
export function detectBackgrounding(): {
  readonly wasAway: () => boolean;
  readonly end: () => void;
} {
  let wasAway = false;
  let isStarted = false;
  const end = watchForeground((foreground) => {
    // The first call only reports the current state.
    wasAway ||= isStarted && !foreground;
    isStarted = true;
  });
  return { wasAway: () => wasAway, end };
}
