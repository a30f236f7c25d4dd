import type { Attempt } from './attempts';
import type { Outcome } from './outcome';

/**
 * Requests for one action that may be repeated (see `Action.mayRepeat`). Deleted when none of them
 * is pending any more.
 */
interface Series {
  readonly last: Attempt;
  /** IDs of the attempts without an outcome. */
  readonly pendingIds: ReadonlySet<string>;
  readonly success: Outcome | null;
  /** Whether the last request was reported to the user as failed or unknown. */
  readonly isLastReportedAsFailed: boolean;
  /** Whether the outcome of any earlier request could not be determined. */
  readonly isAnyUnknown: boolean;
}

/** Series by user and key. */
const seriesByAction = new Map<string, Series>();
const actionKeyOf = ({ uid, key }: Attempt) => `${uid} ${key}`;

export function addToSeries(attempt: Attempt) {
  if (!attempt.mayRepeat) return;
  const series = seriesByAction.get(actionKeyOf(attempt));
  seriesByAction.set(actionKeyOf(attempt), {
    success: null,
    isLastReportedAsFailed: false,
    isAnyUnknown: false,
    ...series,
    last: series && series.last.at > attempt.at ? series.last : attempt,
    pendingIds: new Set(series?.pendingIds).add(attempt.id),
  });
}

/**
 * Returns whether this is the last request of its series, and an earlier one may have succeeded: it
 * has no outcome yet, or an unknown one.
 */
export function hasUncertainPredecessor(attempt: Attempt): boolean {
  const series = seriesByAction.get(actionKeyOf(attempt));
  return series?.last.id === attempt.id && (series.pendingIds.size > 1 || series.isAnyUnknown);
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
  const series = seriesByAction.get(actionKeyOf(attempt));
  if (!series?.pendingIds.has(attempt.id)) return outcome;
  const pendingIds = new Set(series.pendingIds);
  pendingIds.delete(attempt.id);
  const success = outcome?.kind === 'placed' ? outcome : (series.success as Outcome<T> | null);
  const isLast = series.last.id === attempt.id;
  const isLastReportedAsFailed = isLast
    ? outcome !== null && !success
    : series.isLastReportedAsFailed;
  const isAnyUnknown = series.isAnyUnknown || outcome?.kind === 'unknown';
  if (pendingIds.size === 0) seriesByAction.delete(actionKeyOf(attempt));
  else
    seriesByAction.set(actionKeyOf(attempt), {
      ...series,
      pendingIds,
      success,
      isLastReportedAsFailed,
      isAnyUnknown,
    });
  if (isLast) return outcome && success ? success : outcome;
  // The user was told that the last request failed. Correct this if an earlier one has succeeded.
  return series.isLastReportedAsFailed && outcome?.kind === 'placed' ? outcome : null;
}
