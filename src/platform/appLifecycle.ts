/** Whether the app is in front; in a shell as in a browser the page knows. */
export const isForeground = () => typeof document === 'undefined' || !document.hidden;

/** Tells at once where the app is, and then each time it goes to the background or comes back. */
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

/** Notes from now on whether the app is put away: a tap that waits is meant for who looks at it. */
export function watchAbsence(): { readonly wasAway: () => boolean; readonly end: () => void } {
  let wasAway = false;
  let hasBegun = false;
  const end = watchForeground((isInFront) => {
    wasAway ||= hasBegun && !isInFront;
    hasBegun = true;
  });
  return { wasAway: () => wasAway, end };
}
