import type { AppChannels, AppMessage } from './protocol';

/**
 * For `postMessage`, this means the page's own origin. Pages of other origins don't receive the
 * message.
 */
const OWN_ORIGIN = '/';

/**
 * Sends a message to the app around this page. A foreign site that shows the page in a frame
 * doesn't receive it.
 */
export function sendToApp<Name extends keyof AppChannels>(
  channel: Name,
  message: AppChannels[Name],
) {
  const appMessage: AppMessage<Name> = { channel, message };
  parent.postMessage(appMessage, OWN_ORIGIN);
}
