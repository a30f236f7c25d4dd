import { type DateRange, startOfDay } from '@/lib/dates';
import { loadOverlay } from '../overlays/loadOverlay';
import { openOverlay } from '../overlays/openOverlay';
import type { DateQuestion, RangeQuestion } from './DateSheet';

interface DateRequest {
  latest: Date;
  earliest?: Date | undefined;
  /** Where the wheels stand first; today without it. */
  initial?: Date | null | undefined;
}

async function ask(question: DateQuestion): Promise<Date | undefined> {
  const parts = await loadOverlay(() => import('./DateSheet'));
  return (
    parts && openOverlay<Date>((control) => <parts.DateSheet control={control} {...question} />)
  );
}

const questionOf = ({ latest, earliest, initial }: DateRequest): DateQuestion => ({
  latest,
  earliest: earliest ?? new Date(1950, 0, 1),
  initial: initial ?? startOfDay(new Date()),
});

/** Lets the user pick a day in a sheet; undefined when it is turned away. */
export const chooseDate = (request: DateRequest) => ask(questionOf(request));

/** Any day of the chosen month. */
export const chooseMonth = (request: DateRequest) =>
  ask({ ...questionOf(request), monthOnly: true });

/** Whole days, from the first second of the first to the last second of the last. */
export async function chooseDateRange(question: RangeQuestion): Promise<DateRange | undefined> {
  const parts = await loadOverlay(() => import('./DateSheet'));
  return (
    parts &&
    openOverlay<DateRange>((control) => <parts.DateRangeSheet control={control} {...question} />)
  );
}
