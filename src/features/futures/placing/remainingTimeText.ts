import { DAY, HOUR, MINUTE } from '@/lib/dates';

type Translate = (key: string, values?: Record<string, string | number>) => string;

/** Formats the remaining time in its two largest units. */
export function remainingTimeText(end: number | null, now: number, t: Translate): string {
  if (end === null) return '--';
  const remaining = end - now;
  if (remaining <= 0) return t('trade_trialCountdownExpired');
  const [days, hours, minutes] = [
    remaining / DAY,
    (remaining % DAY) / HOUR,
    (remaining % HOUR) / MINUTE,
  ].map(Math.floor) as [number, number, number];
  if (days > 0) return t('trade_activityCountdownDaysHours', { days, hours });
  if (hours > 0) return t('trade_trialCountdownHoursMinutes', { hours, minutes });
  return t('trade_activityCountdownMinutes', { minutes });
}
