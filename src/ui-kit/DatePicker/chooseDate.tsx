import { type DateRange, startOfDay } from '@/lib/dates';
import { loadOverlay } from '../overlays/loadOverlay';
import { openOverlay } from '../overlays/openOverlay';
import type { DateRangeSheetOptions, DateSheetOptions } from './DateSheet';

interface ChooseDateOptions {
  latest: Date;
  earliest?: Date | undefined;
  /** Date that is selected at first. Defaults to today. */
  initial?: Date | null | undefined;
}

async function openDateSheet(options: DateSheetOptions): Promise<Date | undefined> {
  const module = await loadOverlay(() => import('./DateSheet'));
  return (
    module && openOverlay<Date>((control) => <module.DateSheet control={control} {...options} />)
  );
}

const toSheetOptions = ({ latest, earliest, initial }: ChooseDateOptions): DateSheetOptions => ({
  latest,
  earliest: earliest ?? new Date(1950, 0, 1),
  initial: initial ?? startOfDay(new Date()),
});

/** Lets the user choose a day in a sheet. Returns undefined if they close it. */
export const chooseDate = (options: ChooseDateOptions) => openDateSheet(toSheetOptions(options));

/** Lets the user choose a month. Returns any day of that month. */
export const chooseMonth = (options: ChooseDateOptions) =>
  openDateSheet({ ...toSheetOptions(options), monthOnly: true });

/**
 * Lets the user choose a range of days. It covers whole days if the dates in `options` are the
 * first and last second of their days.
 */
export async function chooseDateRange(
  options: DateRangeSheetOptions,
): Promise<DateRange | undefined> {
  const module = await loadOverlay(() => import('./DateSheet'));
  return (
    module &&
    openOverlay<DateRange>((control) => <module.DateRangeSheet control={control} {...options} />)
  );
}
