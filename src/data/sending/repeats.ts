import type { Attempt } from './attempts';
import type { Outcome } from './outcome';

/** Requests for one change that may be repeated, as long as one of them is out. */
interface Series {
  readonly last: Attempt;
  readonly out: ReadonlySet<string>;
  readonly done: Outcome | null;
  /** The last one has told the user that it was refused, or that nobody knows. */
  readonly isDoubted: boolean;
  /** Nobody has found out what came of an earlier one. */
  readonly isAnyLost: boolean;
}

/** By user and key. */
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

/** Whether it is the last one, and an earlier one is still out, or was never found. */
export function followsDoubtful(attempt: Attempt): boolean {
  const series = all.get(nameOf(attempt));
  return series?.last.id === attempt.id && (series.out.size > 1 || series.isAnyLost);
}

/**
 * What the user is told once for all of them, by the last one: where an earlier one has done it already, it
 * is done, though the exchange refuses this one, or nobody knows what came of it. Null where another one
 * tells, or there is nothing to tell.
 */
export function tellForAll<T>(attempt: Attempt, outcome: Outcome<T> | null): Outcome<T> | null {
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
