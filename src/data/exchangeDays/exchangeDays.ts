import { useState } from 'react';
import { serverNowMs } from '@/net/http';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';

/**
 * Returns the exchange's current day, which is the UTC day, as a date in the device's time zone.
 */
function exchangeToday(): Date {
  const now = new Date(serverNowMs());
  return new Date(now.getUTCFullYear(), now.getUTCMonth(), now.getUTCDate());
}

const CHECK_SECONDS = 1;

/**
 * Returns the exchange's current day. Updates when the next day begins, as a page may stay open
 * overnight.
 */
export function useExchangeToday(): Date {
  const [today, setToday] = useState(exchangeToday);
  useIntervalTask(CHECK_SECONDS, () => {
    const next = exchangeToday();
    if (next.getTime() !== today.getTime()) setToday(next);
  });
  return today;
}

export const daysBefore = (day: Date, count: number) =>
  new Date(day.getFullYear(), day.getMonth(), day.getDate() - count);

const STORED_DAYS = 179;

/** Returns the first month for which the exchange still has data of every day. */
export function earliestWholeMonth(today: Date): Date {
  const first = daysBefore(today, STORED_DAYS);
  return first.getDate() === 1 ? first : new Date(first.getFullYear(), first.getMonth() + 1, 1);
}
