import { type DateRange, SECOND } from '@/lib/dates';
import { stopwatch } from '@/lib/stopwatch';
import { MAX_ARRIVAL_DELAY_MS } from '@/net/http';
import { describeError, log } from '@/platform/log';
import { type Attempt, allAttempts } from './attempts';
import { comparedText, type LookUp, type LookUpResult } from './defineLookUp';

/** Maximum difference between the clocks of the device and the exchange. */
const CLOCK_DIFFERENCE_MS = 3 * SECOND;
/**
 * Two events that are this far apart happened in the same order by both clocks. Includes a second
 * for records that have no milliseconds.
 */
const APART_MS = 2 * CLOCK_DIFFERENCE_MS + SECOND;
const PAUSE_MS = 3 * SECOND;
/**
 * Minimum time to keep trying while the records can't be loaded, so that the phone can reconnect,
 * also after it was asleep.
 */
const BLIND_PATIENCE_MS = 10 * SECOND;

const isLike = (one: Attempt, other: Attempt) =>
  one.id !== other.id &&
  one.uid === other.uid &&
  one.kind === other.kind &&
  comparedText(one.wanted) === comparedText(other.wanted);

/** A request sent this long before a tap can no longer arrive after it. */
const GONE_MS = MAX_ARRIVAL_DELAY_MS + APART_MS;

/** Returns identical actions whose records may be among the search results. */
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

async function look(
  attempt: Attempt,
  find: (time: DateRange) => Promise<LookUpResult>,
): Promise<LookUpResult> {
  const end = attempt.at + MAX_ARRIVAL_DELAY_MS + CLOCK_DIFFERENCE_MS;
  const rivals = rivalsOf(attempt, end);
  const first = Math.min(attempt.at, ...rivals.map(({ at }) => at)) - CLOCK_DIFFERENCE_MS;
  // Some records have no milliseconds.
  const start = Math.floor(first / SECOND) * SECOND;
  const seen = await find({ start: new Date(start), end: new Date(end) });
  const found = typeof seen === 'object' && 'instead' in seen ? seen.found : seen;
  if (typeof found !== 'object') return seen;
  // Each identical action has its own record. This one has arrived only if there are more records
  // than other actions.
  return new Set(found).size > rivals.length && seen;
}

/** Checks the records once. Returns null if they can't be loaded. */
export const searchRecordsOnce = (
  attempt: Attempt,
  find: NonNullable<LookUp['find']>,
): Promise<LookUpResult | null> =>
  look(attempt, find).catch((error) => {
    log.warning(`Searching the records for an action failed: ${describeError(error)}`);
    return null;
  });

/**
 * Checks the records repeatedly, until they show the action or it can no longer arrive. Returns
 * false if the action wasn't found, which doesn't prove that it failed, and null if the records
 * couldn't be loaded. Calls `onWait` if the first check finds nothing.
 */
export async function searchRecords(
  attempt: Attempt,
  { find, patience }: Pick<LookUp, 'find' | 'patience'>,
  ended: AbortSignal | undefined,
  onWait = () => {},
): Promise<LookUpResult | null> {
  if (!find) return false;
  const sinceBegin = stopwatch();
  let sinceBlind: (() => number) | null = null;
  for (let isFirst = true; ; isFirst = false) {
    const waited = sinceBegin();
    const seen = await searchRecordsOnce(attempt, find);
    if (seen) return seen;
    sinceBlind = seen === null ? (sinceBlind ?? stopwatch()) : null;
    const mayNetworkCome = sinceBlind !== null && sinceBlind() < BLIND_PATIENCE_MS;
    if ((waited >= patience && !mayNetworkCome) || ended?.aborted) return seen;
    if (isFirst) onWait();
    const sinceLook = stopwatch();
    const pause = seen === null ? PAUSE_MS : Math.min(PAUSE_MS, patience);
    await new Promise((resolve) => setTimeout(resolve, pause));
    // The phone was asleep and is reconnecting, so give it the full time again.
    if (sinceLook() > 2 * PAUSE_MS) sinceBlind = null;
  }
}
