import type { DayLabel } from '@/ui-kit/LineChart/LineChart';
import type { ProfitDay } from './profitQueries';

/** The first day and the last one are named below a chart. */
export const endLabels = (days: readonly ProfitDay[]): DayLabel[] =>
  [...new Set([0, days.length - 1])].map((day) => ({ day, text: days[day]?.day ?? '' }));
