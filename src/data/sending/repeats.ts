import type { Attempt } from './attempts';

/** By user and key, of what may be repeated: the last one tells for all. */
const last = new Map<string, Attempt>();
const nameOf = ({ uid, key }: Attempt) => `${uid} ${key}`;

export function noteRepeat(attempt: Attempt) {
  if (!attempt.mayRepeat) return;
  const known = last.get(nameOf(attempt));
  if (!known || known.at <= attempt.at) last.set(nameOf(attempt), attempt);
}

/** Whether a later one tells what has come of it. */
export const isRepeated = (attempt: Attempt): boolean =>
  attempt.mayRepeat && last.get(nameOf(attempt))?.id !== attempt.id;
