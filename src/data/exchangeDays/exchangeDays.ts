import { useState } from 'react';
import { serverNowMs } from '@/net/http';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';

/** The exchange counts by days of UTC: this is its present one, as a day of the device's calendar. */
function exchangeToday(): Date {
  const now = new Date(serverNowMs());
  return new Date(now.getUTCFullYear(), now.getUTCMonth(), now.getUTCDate());
}

/** Follows the exchange into the next day: a page may have been left open overnight. */
export function useExchangeToday(): Date {
  const [today, setToday] = useState(exchangeToday);
  useIntervalTask(1, () => {
    const next = exchangeToday();
    if (next.getTime() !== today.getTime()) setToday(next);
  });
  return today;
}

export const daysBefore = (day: Date, count: number) =>
  new Date(day.getFullYear(), day.getMonth(), day.getDate() - count);

const KEPT_DAYS = 179;

/** The first month of which the exchange still tells every day. */
export function earliestWholeMonth(today: Date): Date {
  const first = daysBefore(today, KEPT_DAYS);
  return first.getDate() === 1 ? first : new Date(first.getFullYear(), first.getMonth() + 1, 1);
}
