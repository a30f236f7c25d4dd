import { formatDate } from './formatDate';

const MILLISECONDS = /^\d{13}$/;

/** For times in milliseconds that may be 0, or seconds: either would be one of 1970. */
export const formatMilliseconds = (time: number | null, pattern?: string): string =>
  formatDate(MILLISECONDS.test(String(time)) ? time : null, pattern);
