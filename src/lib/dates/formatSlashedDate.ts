import { formatDate } from './formatDate';

/**
 * Formats a time as "2026/12/30 08:00:00", which is the format in futures, copy trading, messages,
 * support and account pages.
 */
export const formatSlashedDate = (time: number | null | undefined) =>
  formatDate(time, 'yyyy/MM/dd HH:mm:ss');
