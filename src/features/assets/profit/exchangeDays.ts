import { formatDate } from '@/lib/dates';
import { serverNowMs } from '@/net/http';

/** The exchange counts by days of UTC: this is its present one, as a day of the device's calendar. */
export function exchangeToday(): Date {
  const now = new Date(serverNowMs());
  return new Date(now.getUTCFullYear(), now.getUTCMonth(), now.getUTCDate());
}

/** "2026-05-20" */
export const nameOfDay = (day: Date) => formatDate(day, 'yyyy-MM-dd');

export const daysBefore = (day: Date, count: number) =>
  new Date(day.getFullYear(), day.getMonth(), day.getDate() - count);
