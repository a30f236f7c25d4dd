import { ReadError, type Reader } from '../read';
import { parseDateTime } from './parseDateTime';

/** A date and time, as milliseconds. Answers that were kept have it in these already. */
export const readMoment: Reader<number> = (value) => {
  const time = typeof value === 'string' ? parseDateTime(value) : value;
  if (typeof time === 'number' && Number.isFinite(time)) return time;
  throw new ReadError('a date and time', value);
};
