import { type DateRange, SECOND } from '@/lib/dates';
import { stopwatch } from '@/lib/stopwatch';
import { MAX_ARRIVAL_DELAY_MS } from '@/net/http';
import { describeError, log } from '@/platform/log';
import { type Attempt, allAttempts } from './attempts';
import { comparedText, type LookUp, type LookUpResult } from './defineLookUp';

/** Maximum difference between the clocks of the device and the exchange. */
const CLOCK_DIFFERENCE_MS = 3 * SECOND;
/**
 * If two events are at least this far apart, both clocks agree on which one came first. Includes a
 * second for records without milliseconds.
 */
const CERTAIN_SEQUENCE_MS = 2 * CLOCK_DIFFERENCE_MS + SECOND;
const RETRY_DELAY_MS = 3 * SECOND;
/**
 * Minimum time to keep trying while the records can't be loaded, so that the phone can reconnect,
 * also after it was asleep.
 */
const MIN_RETRY_MS = 10 * SECOND;

const isIdenticalAction = (one: Attempt, other: Attempt) =>
  one.id !== other.id &&
  one.uid === other.uid &&
  one.kind === other.kind &&
  comparedText(one.wanted) === comparedText(other.wanted);

/** A request sent this long before a tap can no longer arrive after it. */
const NO_LONGER_ARRIVES_MS = MAX_ARRIVAL_DELAY_MS + CERTAIN_SEQUENCE_MS;

/** Returns other, identical actions whose records may be among the search results. */
const findIdenticalAttempts = (attempt: Attempt, end: number) =>
  allAttempts().filter(
    (other) =>
      isIdenticalAction(other, attempt) &&
      other.hasLeft &&
      other.at > attempt.at - NO_LONGER_ARRIVES_MS &&
      other.at <= end &&
      other.outcome?.kind !== 'refused' &&
      (other.outcome === null || other.outcome.at > attempt.at - CERTAIN_SEQUENCE_MS),
  );

async function findRecords(
  attempt: Attempt,
  find: (time: DateRange) => Promise<LookUpResult>,
): Promise<LookUpResult> {
  const end = attempt.at + MAX_ARRIVAL_DELAY_MS + CLOCK_DIFFERENCE_MS;
  const identicalAttempts = findIdenticalAttempts(attempt, end);
  const earliest =
    Math.min(attempt.at, ...identicalAttempts.map(({ at }) => at)) - CLOCK_DIFFERENCE_MS;
  // Some records have no milliseconds.
  const start = Math.floor(earliest / SECOND) * SECOND;
  const result = await find({ start: new Date(start), end: new Date(end) });
  const ids = typeof result === 'object' && 'deviationText' in result ? result.found : result;
  // Results without IDs already say whether the action has changed an existing record.
  if (typeof ids !== 'object') return result;
  // Each identical action has its own record. This one has arrived only if there are more records
  // than other actions.
  return new Set(ids).size > identicalAttempts.length && result;
}

/** Checks the records once. Returns null if they can't be loaded. */
export const searchRecordsOnce = (
  attempt: Attempt,
  find: NonNullable<LookUp['find']>,
): Promise<LookUpResult | null> =>
  findRecords(attempt, find).catch((error) => {
    log.warning(
      `Searching the records for the action ${attempt.kind} failed: ${describeError(error)}`,
    );
    return null;
  });

/**
 * Checks the records repeatedly, until they show the action or it can no longer arrive. Returns
 * false if the action wasn't found, which doesn't prove that it failed, and null if the records
 * couldn't be loaded. Calls `onWait` if the first check finds nothing.
 */
export async function searchRecords(
  attempt: Attempt,
  { find, searchTimeout }: Pick<LookUp, 'find' | 'searchTimeout'>,
  ended: AbortSignal | undefined,
  onWait = () => {},
): Promise<LookUpResult | null> {
  if (!find) return false;
  const sinceStart = stopwatch();
  let sinceUnreachable: (() => number) | null = null;
  for (let isFirst = true; ; isFirst = false) {
    const elapsed = sinceStart();
    const result = await searchRecordsOnce(attempt, find);
    if (result) return result;
    sinceUnreachable = result === null ? (sinceUnreachable ?? stopwatch()) : null;
    const mayReconnect = sinceUnreachable !== null && sinceUnreachable() < MIN_RETRY_MS;
    if ((elapsed >= searchTimeout && !mayReconnect) || ended?.aborted) return result;
    if (isFirst) onWait();
    const sincePauseStart = stopwatch();
    const pause = result === null ? RETRY_DELAY_MS : Math.min(RETRY_DELAY_MS, searchTimeout);
    await new Promise((resolve) => setTimeout(resolve, pause));
    // The phone was asleep and is reconnecting, so give it the full time again.
    if (sincePauseStart() > 2 * RETRY_DELAY_MS) sinceUnreachable = null;
  }
}
