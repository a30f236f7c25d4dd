import { formatDate } from './formatDate';

const MILLISECONDS = /^\d{13}$/;

/** Not so are 0 and seconds: either would be a time of 1970. */
export const isInMilliseconds = (time: number | null): boolean => MILLISECONDS.test(String(time));

/** For times that ought to be in milliseconds. */
export const formatMilliseconds = (time: number | null, pattern?: string): string =>
  formatDate(isInMilliseconds(time) ? time : null, pattern);
