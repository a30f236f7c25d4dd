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
