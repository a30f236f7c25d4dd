import { describeError, log } from '@/platform/log';

let channel: BroadcastChannel | null = null;

/**
 * Notifies other tabs that the accounts have changed. The message contains no details: each tab
 * reads the accounts from the device's storage.
 */
export const notifyOtherTabs = () => channel?.postMessage('accounts');

/** Returns null in browsers that block all storage, as they refuse the channel too. */
function openChannel(): BroadcastChannel | null {
  try {
    return new BroadcastChannel('tembix-session');
  } catch (error) {
    log.warning(`Opening the channel to other tabs failed: ${describeError(error)}`);
    return null;
  }
}

/** Returns the function that stops listening. */
export function listenToOtherTabs(onChange: () => void): () => void {
  const stopWatching = watchPageRestore(onChange);
  const opened = openChannel();
  if (opened) opened.onmessage = onChange;
  channel = opened;
  return () => {
    stopWatching();
    opened?.close();
    channel = null;
  };
}

/**
 * Browsers can restore a page from their back/forward cache. The page has received no messages
 * while it was cached, and still shows the user who was signed in at that time.
 */
function watchPageRestore(onRestore: () => void): () => void {
  const onShow = ({ persisted }: PageTransitionEvent) => {
    if (persisted) onRestore();
  };
  globalThis.addEventListener?.('pageshow', onShow);
  return () => globalThis.removeEventListener?.('pageshow', onShow);
}
