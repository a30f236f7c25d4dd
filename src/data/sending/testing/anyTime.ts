import type { DateRange } from '@/lib/dates';

/** For who asks a look-up itself, whenever its record was made. */
export const anyTime: DateRange = { start: new Date(0), end: new Date(8.64e15) };
