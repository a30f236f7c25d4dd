import type { DateRange } from '@/lib/dates';

/** For tests that call the `find` of a look-up directly, whenever the record was created. */
export const anyTime: DateRange = { start: new Date(0), end: new Date(8.64e15) };
