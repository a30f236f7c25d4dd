import { currentSession, isCurrentSession } from '@/session';

/**
 * Minimum time between two requests. An order that is filled in many small parts causes several
 * messages per second.
 */
const REST_MS = 1000;

const rest = () => new Promise((resolve) => setTimeout(resolve, REST_MS));

/**
 * Turns `ask` into a handler for stream messages. The first message sends a request immediately;
 * all messages that arrive before its response cause a single further request. Otherwise nothing
 * would load on a slow connection, as reloading a query discards its request in flight.
 */
export function coalesceReloads<Owner extends object>(ask: (owner: Owner) => Promise<unknown>) {
  /** Owners with a request in flight, and whether a message has arrived since it was sent. */
  const waiting = new WeakMap<Owner, boolean>();
  return async (owner: Owner): Promise<void> => {
    if (waiting.has(owner)) {
      waiting.set(owner, true);
      return;
    }
    const session = currentSession();
    do {
      waiting.set(owner, false);
      await Promise.allSettled([ask(owner), rest()]);
    } while (waiting.get(owner) && isCurrentSession(session));
    waiting.delete(owner);
  };
}
