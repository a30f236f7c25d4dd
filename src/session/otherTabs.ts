let channel: BroadcastChannel | null = null;

/** The message only says that the accounts have changed: how, each tab reads from the device's store. */
export const tellOtherTabs = () => channel?.postMessage('accounts');

/** Answers how to stop. */
export function listenToOtherTabs(onChange: () => void): () => void {
  const stopWatching = watchReturn(onChange);
  // Older phones have none; nor have they tabs of an app.
  if (typeof BroadcastChannel === 'undefined') return stopWatching;
  const opened = new BroadcastChannel('tembix-session');
  opened.onmessage = onChange;
  channel = opened;
  return () => {
    stopWatching();
    opened.close();
    channel = null;
  };
}

/** A page that was left hears nothing, and browsers show it again as it was, with the user of then. */
function watchReturn(onReturn: () => void): () => void {
  const onShow = ({ persisted }: PageTransitionEvent) => {
    if (persisted) onReturn();
  };
  globalThis.addEventListener?.('pageshow', onShow);
  return () => globalThis.removeEventListener?.('pageshow', onShow);
}
