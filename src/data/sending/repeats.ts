import type { Attempt } from './attempts';

/** By key, of what may be repeated: the last one tells for all. */
const last = new Map<string, Attempt>();

export function noteRepeat(attempt: Attempt) {
  if (!attempt.mayRepeat) return;
  const known = last.get(attempt.key);
  if (!known || known.at <= attempt.at) last.set(attempt.key, attempt);
}

/** Whether a later one tells what has come of it. */
export const isRepeated = ({ id, key, mayRepeat }: Attempt): boolean =>
  mayRepeat && last.get(key)?.id !== id;
