export interface DateRange {
  readonly start: Date;
  readonly end: Date;
}

export const startOfDay = (date: Date): Date =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate());

/**
 * Returns the last millisecond of the day. Where clocks are set back at midnight, 23:59 occurs
 * twice, and the second one counts.
 */
export const endOfDay = (date: Date): Date =>
  new Date(new Date(date.getFullYear(), date.getMonth(), date.getDate() + 1).getTime() - 1);

export const daysInMonth = (date: Date): number =>
  new Date(date.getFullYear(), date.getMonth() + 1, 0).getDate();

/**
 * Adds months. If the new month is too short, returns its last day: six months before 31 August is
 * the last day of February.
 */
export function addMonthsClamped(date: Date, months: number): Date {
  const moved = new Date(date);
  moved.setDate(1);
  moved.setMonth(moved.getMonth() + months);
  moved.setDate(Math.min(date.getDate(), daysInMonth(moved)));
  return moved;
}

/** Returns the range of whole days from `months` months before `until` to the end of `until`. */
export const lastMonths = (months: number, until: Date): DateRange => ({
  start: startOfDay(addMonthsClamped(until, -months)),
  end: endOfDay(until),
});
