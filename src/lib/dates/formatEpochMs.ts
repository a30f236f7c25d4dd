import { formatDate } from './formatDate';

const MILLISECONDS = /^\d{13}$/;

/**
 * Returns whether a time is in milliseconds. Rejects 0 and times in seconds, which would be
 * displayed as dates in 1970.
 */
export const isInMilliseconds = (time: number | null): boolean => MILLISECONDS.test(String(time));

/** Formats times that should be in milliseconds. Returns "--" for all others. */
export const formatEpochMs = (time: number | null, pattern?: string): string =>
  formatDate(isInMilliseconds(time) ? time : null, pattern);
