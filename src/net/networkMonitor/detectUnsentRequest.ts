import { hasNetwork, networkStatus } from './networkStatus';

/** Without a network, requests fail on the device within this time. */
const MAX_OFFLINE_FAILURE_MS = 500;

const isOffline = () => !hasNetwork(networkStatus.getState() ?? '');

/**
 * Call this before a request. After the request has failed, the returned function tells whether it
 * is certain that nothing was sent:
 *
 *   const wasUnsent = detectUnsentRequest();
 */
export function detectUnsentRequest(): () => boolean {
  const wasOffline = isOffline();
  const startedAt = Date.now();
  return () => wasOffline && isOffline() && Date.now() - startedAt < MAX_OFFLINE_FAILURE_MS;
}
