import { hasNetwork, networkStatus } from './networkStatus';

/** Without a network a request fails right here, in no time. */
const AT_ONCE_MS = 500;

const isOffline = () => !hasNetwork(networkStatus.getState() ?? '');

/**
 * Called before a request. Once that has failed, the answer tells whether it is certain that it has
 * never left the device:
 *
 *   const hasNeverLeft = watchLeaving();
 */
export function watchLeaving(): () => boolean {
  const wasOffline = isOffline();
  const begun = Date.now();
  return () => wasOffline && isOffline() && Date.now() - begun < AT_ONCE_MS;
}
