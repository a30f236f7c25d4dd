import { ReadError, type Reader } from '../read';
import { parseDateTime } from './parseDateTime';

/**
 * Reads a date and time as epoch milliseconds. Also accepts milliseconds, which cached responses
 * contain.
 */
export const readDateTime: Reader<number> = (value) => {
  const time = typeof value === 'string' ? parseDateTime(value) : value;
  if (typeof time === 'number' && Number.isFinite(time)) return time;
  throw new ReadError('a date and time', value);
};
