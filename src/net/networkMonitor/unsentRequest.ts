import { hasNetwork, networkStatus } from './networkStatus';

/** Without a network, requests fail on the device within this time. */
const AT_ONCE_MS = 500;

const isOffline = () => !hasNetwork(networkStatus.getState() ?? '');

/**
 * Call this before a request. After the request has failed, the returned function tells whether it
 * is certain that nothing was sent:
 *
 *   const hasNeverLeft = detectUnsentRequest();
 */
export function detectUnsentRequest(): () => boolean {
  const wasOffline = isOffline();
  const begun = Date.now();
  return () => wasOffline && isOffline() && Date.now() - begun < AT_ONCE_MS;
}
