import type { Attempt } from './attempts';
import type { Outcome } from './outcome';

/**
 * Requests for one action that may be repeated (see `Action.mayRepeat`). Deleted when none of them
 * is pending any more.
 */
interface Series {
  readonly last: Attempt;
  readonly out: ReadonlySet<string>;
  readonly done: Outcome | null;
  /** The last request was reported to the user as failed or unknown. */
  readonly isDoubted: boolean;
  /** The outcome of an earlier request could not be determined. */
  readonly isAnyLost: boolean;
}

/** Series by user and key. */
const all = new Map<string, Series>();
const nameOf = ({ uid, key }: Attempt) => `${uid} ${key}`;

export function noteRepeat(attempt: Attempt) {
  if (!attempt.mayRepeat) return;
  const before = all.get(nameOf(attempt));
  all.set(nameOf(attempt), {
    done: null,
    isDoubted: false,
    isAnyLost: false,
    ...before,
    last: before && before.last.at > attempt.at ? before.last : attempt,
    out: new Set(before?.out).add(attempt.id),
  });
}

/**
 * Returns whether this is the last request of its series, and an earlier one may have succeeded: it
 * has no outcome yet, or an unknown one.
 */
export function hasUncertainPredecessor(attempt: Attempt): boolean {
  const series = all.get(nameOf(attempt));
  return series?.last.id === attempt.id && (series.out.size > 1 || series.isAnyLost);
}

/**
 * Combines the outcomes of all requests of a series, so that the user gets only one message. If any
 * request has succeeded, the action is done, even if the last one was refused or its outcome is
 * unknown. Returns null if another request reports the outcome, or if there is nothing to report.
 */
export function combineOutcomes<T>(
  attempt: Attempt,
  outcome: Outcome<T> | null,
): Outcome<T> | null {
  const series = all.get(nameOf(attempt));
  if (!series?.out.has(attempt.id)) return outcome;
  const out = new Set(series.out);
  out.delete(attempt.id);
  const done = outcome?.kind === 'placed' ? outcome : (series.done as Outcome<T> | null);
  const isLast = series.last.id === attempt.id;
  const isDoubted = isLast ? outcome !== null && !done : series.isDoubted;
  const isAnyLost = series.isAnyLost || outcome?.kind === 'unknown';
  if (out.size === 0) all.delete(nameOf(attempt));
  else all.set(nameOf(attempt), { ...series, out, done, isDoubted, isAnyLost });
  if (isLast) return outcome && done ? done : outcome;
  return series.isDoubted && outcome?.kind === 'placed' ? outcome : null;
}
