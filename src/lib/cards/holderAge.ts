import { addMonthsClamped } from '../dates';

const OF_AGE = 18 * 12;

/** The latest day on which a holder can have been born: on their birthday they have to wait a day. */
export function latestBirthday(now: Date): Date {
  const yesterday = new Date(now.getFullYear(), now.getMonth(), now.getDate() - 1);
  return addMonthsClamped(yesterday, -OF_AGE);
}
