import { currentSession, isCurrentSession } from '@/session';

/**
 * Minimum time between two requests. An order that is filled in many small parts causes several
 * messages per second.
 */
const MIN_INTERVAL_MS = 1000;

const untilNextAllowed = () => new Promise((resolve) => setTimeout(resolve, MIN_INTERVAL_MS));

/**
 * Turns `reload` into a handler for stream messages. The first message sends a request immediately;
 * all messages that arrive before its response cause a single further request. Otherwise nothing
 * would load on a slow connection, as reloading a query discards its request in flight. `owner` is
 * the object whose data is reloaded, such as a query client.
 */
export function coalesceReloads<Owner extends object>(reload: (owner: Owner) => Promise<unknown>) {
  /** Owners with a request in flight, and whether a message has arrived since it was sent. */
  const hasNewMessage = new WeakMap<Owner, boolean>();
  return async (owner: Owner): Promise<void> => {
    if (hasNewMessage.has(owner)) {
      hasNewMessage.set(owner, true);
      return;
    }
    const session = currentSession();
    do {
      hasNewMessage.set(owner, false);
      await Promise.allSettled([reload(owner), untilNextAllowed()]);
    } while (hasNewMessage.get(owner) && isCurrentSession(session));
    hasNewMessage.delete(owner);
  };
}
