import { type DateRange, startOfDay } from '@/lib/dates';
import { loadOverlay } from '../overlays/loadOverlay';
import { openOverlay } from '../overlays/openOverlay';
import type { DateRangeSheetOptions, DateSheetOptions } from './DateSheet';

interface DateRequest {
  latest: Date;
  earliest?: Date | undefined;
  /** Date that is selected at first. Defaults to today. */
  initial?: Date | null | undefined;
}

async function ask(question: DateSheetOptions): Promise<Date | undefined> {
  const parts = await loadOverlay(() => import('./DateSheet'));
  return (
    parts && openOverlay<Date>((control) => <parts.DateSheet control={control} {...question} />)
  );
}

const questionOf = ({ latest, earliest, initial }: DateRequest): DateSheetOptions => ({
  latest,
  earliest: earliest ?? new Date(1950, 0, 1),
  initial: initial ?? startOfDay(new Date()),
});

/** Lets the user choose a day in a sheet. Returns undefined if they close it. */
export const chooseDate = (request: DateRequest) => ask(questionOf(request));

/** Lets the user choose a month. Returns any day of that month. */
export const chooseMonth = (request: DateRequest) =>
  ask({ ...questionOf(request), monthOnly: true });

/**
 * Lets the user choose whole days. Returns a range from the first second of the first day to the
 * last second of the last.
 */
export async function chooseDateRange(
  question: DateRangeSheetOptions,
): Promise<DateRange | undefined> {
  const parts = await loadOverlay(() => import('./DateSheet'));
  return (
    parts &&
    openOverlay<DateRange>((control) => <parts.DateRangeSheet control={control} {...question} />)
  );
}
