import { errorText, log } from '@/platform/log';

let channel: BroadcastChannel | null = null;

/** The message only says that the accounts have changed: how, each tab reads from the device's store. */
export const tellOtherTabs = () => channel?.postMessage('accounts');

/** Older phones have none, and browsers that may keep nothing refuse it. */
function openChannel(): BroadcastChannel | null {
  try {
    return new BroadcastChannel('tembix-session');
  } catch (error) {
    log.warning(`other tabs are not heard: ${errorText(error)}`);
    return null;
  }
}

/** Answers how to stop. */
export function listenToOtherTabs(onChange: () => void): () => void {
  const stopWatching = watchReturn(onChange);
  const opened = openChannel();
  if (opened) opened.onmessage = onChange;
  channel = opened;
  return () => {
    stopWatching();
    opened?.close();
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
