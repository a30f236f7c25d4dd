import { type DateRange, SECOND } from '@/lib/dates';
import { stopwatch } from '@/lib/stopwatch';
import { SLOWEST_GATEWAY_MS } from '@/net/http';
import { errorText, log } from '@/platform/log';
import { type Attempt, allAttempts } from './attempts';
import { comparedText, type LookUp, type Seen } from './lookUp';

/** By how much the clocks of the device and the exchange may differ. */
const CLOCK_DIFFERENCE_MS = 3 * SECOND;
/** What lies so far apart by one clock has the same order by the other; some records tell no more than the second. */
const APART_MS = 2 * CLOCK_DIFFERENCE_MS + SECOND;
const PAUSE_MS = 3 * SECOND;
/** As long as nobody can look, at least that long is waited for a network, also after the phone has slept. */
const BLIND_PATIENCE_MS = 10 * SECOND;

const isLike = (one: Attempt, other: Attempt) =>
  one.id !== other.id &&
  one.uid === other.uid &&
  one.kind === other.kind &&
  comparedText(one.wanted) === comparedText(other.wanted);

/** What left so long before a tap can no longer arrive after it. */
const GONE_MS = SLOWEST_GATEWAY_MS + APART_MS;

/** Others like it whose record may stand among those that are looked at. */
const rivalsOf = (attempt: Attempt, end: number) =>
  allAttempts().filter(
    (one) =>
      isLike(one, attempt) &&
      one.hasLeft &&
      one.at > attempt.at - GONE_MS &&
      one.at <= end &&
      one.outcome?.kind !== 'refused' &&
      (one.outcome === null || one.outcome.at > attempt.at - APART_MS),
  );

async function look(attempt: Attempt, find: (time: DateRange) => Promise<Seen>): Promise<Seen> {
  const end = attempt.at + SLOWEST_GATEWAY_MS + CLOCK_DIFFERENCE_MS;
  const rivals = rivalsOf(attempt, end);
  const first = Math.min(attempt.at, ...rivals.map(({ at }) => at)) - CLOCK_DIFFERENCE_MS;
  // Some records tell no more than the second.
  const start = Math.floor(first / SECOND) * SECOND;
  const seen = await find({ start: new Date(start), end: new Date(end) });
  const found = typeof seen === 'object' && 'instead' in seen ? seen.found : seen;
  if (typeof found !== 'object') return seen;
  // Each of them has a record of its own: only when there is one for all, this one has arrived.
  return new Set(found).size > rivals.length && seen;
}

/** Null when the records couldn't be read. */
export const lookNow = (
  attempt: Attempt,
  find: NonNullable<LookUp['find']>,
): Promise<Seen | null> =>
  look(attempt, find).catch((error) => {
    log.warning(`records not searched: ${errorText(error)}`);
    return null;
  });

/**
 * Looks for the record of an attempt again and again, until it is there or nothing can come any more.
 * False says only that it wasn't found, null that nobody could look. `onWait` hears that this takes time.
 */
export async function search(
  attempt: Attempt,
  { find, patience }: Pick<LookUp, 'find' | 'patience'>,
  ended: AbortSignal | undefined,
  onWait = () => {},
): Promise<Seen | null> {
  if (!find) return false;
  const sinceBegin = stopwatch();
  let sinceBlind: (() => number) | null = null;
  for (let isFirst = true; ; isFirst = false) {
    const waited = sinceBegin();
    const seen = await lookNow(attempt, find);
    if (seen) return seen;
    sinceBlind = seen === null ? (sinceBlind ?? stopwatch()) : null;
    const mayNetworkCome = sinceBlind !== null && sinceBlind() < BLIND_PATIENCE_MS;
    if ((waited >= patience && !mayNetworkCome) || ended?.aborted) return seen;
    if (isFirst) onWait();
    const sinceLook = stopwatch();
    const pause = seen === null ? PAUSE_MS : Math.min(PAUSE_MS, patience);
    await new Promise((resolve) => setTimeout(resolve, pause));
    // The phone has slept, and its network is only waking up.
    if (sinceLook() > 2 * PAUSE_MS) sinceBlind = null;
  }
}
