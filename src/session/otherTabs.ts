let channel: BroadcastChannel | null = null;

/** The message only says that the accounts have changed: how, each tab reads from the device's store. */
export const tellOtherTabs = () => channel?.postMessage('accounts');

/** Answers how to stop. */
export function listenToOtherTabs(onChange: () => void): () => void {
  // Older phones have none; nor have they tabs of an app.
  if (typeof BroadcastChannel === 'undefined') return () => {};
  const opened = new BroadcastChannel('tembix-session');
  opened.onmessage = onChange;
  channel = opened;
  return () => {
    opened.close();
    channel = null;
  };
}
