import type { DayLabel } from '@/ui-kit/LineChart/LineChart';
import type { ProfitDay } from './profitQueries';

/** Returns labels for the first and the last day, to be displayed below a chart. */
export const firstAndLastDayLabels = (days: readonly ProfitDay[]): DayLabel[] =>
  [...new Set([0, days.length - 1])].map((day) => ({ day, text: days[day]?.day ?? '' }));
