import { integerField } from '../../../http/readBody';

/** Smaller values are times in seconds. */
const MIN_MILLISECONDS = 100_000_000_000;

/** Returns a time in milliseconds. Requests may also send seconds. */
export function timeField(body: Record<string, unknown>, name: string, fallback: number): number {
  if (body[name] === undefined || body[name] === null) return fallback;
  const time = integerField(body, name);
  return time < MIN_MILLISECONDS ? time * 1000 : time;
}
