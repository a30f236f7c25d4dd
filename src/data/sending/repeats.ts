import type { Attempt } from './attempts';
import type { Outcome } from './outcome';

/** Requests for one change that may be repeated, as long as one of them is out. */
interface Series {
  readonly last: Attempt;
  readonly out: ReadonlySet<string>;
  readonly done: Outcome | null;
  /** The user has been told so by the last one. */
  readonly isRefused: boolean;
}

/** By user and key. */
const all = new Map<string, Series>();
const nameOf = ({ uid, key }: Attempt) => `${uid} ${key}`;

export function noteRepeat(attempt: Attempt) {
  if (!attempt.mayRepeat) return;
  const before = all.get(nameOf(attempt));
  all.set(nameOf(attempt), {
    done: null,
    isRefused: false,
    ...before,
    last: before && before.last.at > attempt.at ? before.last : attempt,
    out: new Set(before?.out).add(attempt.id),
  });
}

/**
 * What the user is told once for all of them, by the last one: that the exchange refuses what an earlier
 * one has done already means that it is done. Null where another one tells, or there is nothing to tell.
 */
export function tellForAll<T>(attempt: Attempt, outcome: Outcome<T> | null): Outcome<T> | null {
  const series = all.get(nameOf(attempt));
  if (!series?.out.has(attempt.id)) return outcome;
  const out = new Set(series.out);
  out.delete(attempt.id);
  const done = outcome?.kind === 'placed' ? outcome : (series.done as Outcome<T> | null);
  const isLast = series.last.id === attempt.id;
  const isRefused = isLast ? outcome?.kind === 'refused' && !done : series.isRefused;
  if (out.size === 0) all.delete(nameOf(attempt));
  else all.set(nameOf(attempt), { ...series, out, done, isRefused });
  if (isLast) return outcome?.kind === 'refused' && done ? done : outcome;
  return series.isRefused && outcome?.kind === 'placed' ? outcome : null;
}
