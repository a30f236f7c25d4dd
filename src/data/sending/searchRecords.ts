import { serverNowMs } from '@/net/http';
import { errorText, log } from '@/platform/log';
import { onSignedIn } from '@/session';

/**
 * Looks into the exchange's records, at those made at `since` (exchange time, in milliseconds) or
 * later. Answers the ids of all that look like this action; or, where a record that exists already
 * is changed, whether that has come about.
 */
export type FindRecord = (since: number) => Promise<readonly string[] | boolean>;

/** By how much the clocks of the device and the exchange may differ. */
const CLOCK_DIFFERENCE = 3000;
/** A gateway that gives up doesn't take back what it has passed on: that may still be carried out. */
const SLOWEST_GATEWAY = 60_000;
const PAUSE = 3000;
const REMEMBERED = 5 * 60_000;

/** An action that has led to a record, or may have. */
interface Attempt {
  readonly alike: string;
  readonly at: number;
}

const attempts = new Set<Attempt>();

onSignedIn(() => () => attempts.clear());

/** Called when an action leaves. What its record can't be told from has the same `alike`. */
export function beginAttempt(alike: string) {
  const own: Attempt = { alike, at: serverNowMs() };
  const end = Date.now() + SLOWEST_GATEWAY;
  for (const one of attempts) if (own.at - one.at > REMEMBERED) attempts.delete(one);
  attempts.add(own);

  async function look(find: FindRecord): Promise<boolean> {
    const rivals = [...attempts].filter((one) => one.alike === alike);
    const since = Math.min(own.at, ...rivals.map(({ at }) => at)) - CLOCK_DIFFERENCE;
    const seen = await find(since);
    // Each of them has a record of its own: only when there is one for all, this one has arrived.
    return typeof seen === 'boolean' ? seen : new Set(seen).size >= rivals.length;
  }

  return {
    /** For an action that the exchange has refused or never got. */
    forget: () => attempts.delete(own),
    /** True as soon as it is found. False says only that it wasn't. */
    async search(find: FindRecord, ended: AbortSignal | undefined): Promise<boolean> {
      for (;;) {
        const isLastLook = Date.now() >= end;
        const isFound = await look(find).catch((error) => {
          log.warning(`records not searched: ${errorText(error)}`);
          return false;
        });
        if (isFound || isLastLook || ended?.aborted) return isFound;
        await new Promise((resolve) => setTimeout(resolve, PAUSE));
      }
    },
  };
}
