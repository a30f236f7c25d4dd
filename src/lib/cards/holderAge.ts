import { addMonthsClamped } from '../dates';

const MIN_AGE_MONTHS = 18 * 12;

/**
 * Returns the latest allowed date of birth of a card holder. Users can apply from the day after
 * their 18th birthday.
 */
export function latestAllowedBirthday(now: Date): Date {
  const yesterday = new Date(now.getFullYear(), now.getMonth(), now.getDate() - 1);
  return addMonthsClamped(yesterday, -MIN_AGE_MONTHS);
}
