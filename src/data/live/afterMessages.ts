import { currentSession, isCurrent } from '@/session';

/** An order that is filled bit by bit has many messages a second. */
const REST_MS = 1000;

const rest = () => new Promise((resolve) => setTimeout(resolve, REST_MS));

/**
 * For what messages set off: on a slow line they come faster than answers, and would drop one after the
 * other. The first asks at once; however many come until it is answered, they are one more request.
 */
export function afterMessages<Owner extends object>(ask: (owner: Owner) => Promise<unknown>) {
  /** Who waits for an answer, and whether a message has come since. */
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
    } while (waiting.get(owner) && isCurrent(session));
    waiting.delete(owner);
  };
}
