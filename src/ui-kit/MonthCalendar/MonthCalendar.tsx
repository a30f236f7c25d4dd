/*
 * Displays one month as a grid of days and lets the user change it with arrows, swipes or a month
 * picker. The displayed month belongs to the parent: each way of changing it ends in
 * `onMonthChange`, and the display follows once the parent passes the new `month`. The list of
 * months between the limits drives both the arrows and the tabs, with a year-and-month key linking
 * dates to tabs. The same weekday order is used for the headings and for placing the first day, so
 * that they agree.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react';
import type { ReactNode } from 'react';
import { daysInMonth, formatDate } from '@/lib/dates';
import { firstWeekdayOf, type LocaleTag, useAppLocale, useText } from '@/texts';
import { chooseMonth } from '../DatePicker/chooseDate';
import { IconButton } from '../IconButton/IconButton';
import { PressableSurface } from '../PressableSurface/PressableSurface';
import { TabPages } from '../Tabs/TabPages';
import { Tabs } from '../Tabs/Tabs';

/**
 * Indexed by the numbers of `Date.getDay()`, so Sunday must stay first, whichever day the locale's
 * week starts with.
 */
const WEEKDAYS = [
  'assets_weekShortSun',
  'assets_weekShortMon',
  'assets_weekShortTue',
  'assets_weekShortWed',
  'assets_weekShortThu',
  'assets_weekShortFri',
  'assets_weekShortSat',
];

interface MonthCalendarProps {
  /** Any day of the displayed month. */
  month: Date;
  /**
   * Called with a day of the month that the user has selected with an arrow, a swipe or the title.
   */
  onMonthChange: (month: Date) => void;
  /**
   * In the grid, both limits count by month: if `latest` is 14 February, `renderDay` is still
   * called for the days after it.
   */
  earliest: Date;
  latest: Date;
  /** Renders the content of a day, 56 pixels high. */
  renderDay: (day: Date) => ReactNode;
}

/**
 * Ignores the day but keeps the year: 1 and 14 February 2026 match, February 2025 doesn't.
 */
const monthKey = (month: Date) => formatDate(month, 'yyyy-MM');

/** Calendar of a month, with something to show for each day, such as a profit. */
export function MonthCalendar({
  month,
  onMonthChange,
  earliest,
  latest,
  renderDay,
}: MonthCalendarProps) {
  const t = useText();
  const weekdays = weekdaysOf(useAppLocale());
  const months = monthsBetween(earliest, latest);
  const index = months.findIndex((other) => monthKey(other) === monthKey(month));
  // At either end of the list the neighbour is undefined, so its arrow gets no click handler and
  // is disabled.
  const [previous, next] = [months[index - 1], months[index + 1]];

  const choose = async () => {
    const selectedMonth = await chooseMonth({ earliest, latest, initial: month });
    if (selectedMonth) onMonthChange(selectedMonth);
  };
  return (
    <section>
      <header className="flex items-center justify-center gap-4">
        <IconButton
          icon={ChevronLeft}
          label={t('kit_previousMonth')}
          onClick={previous && (() => onMonthChange(previous))}
        />
        <PressableSurface
          onClick={choose}
          className="touch-target rounded-md px-2 font-medium text-16 tabular-nums"
        >
          {monthKey(month)}
        </PressableSurface>
        <IconButton
          icon={ChevronRight}
          label={t('kit_nextMonth')}
          onClick={next && (() => onMonthChange(next))}
        />
      </header>
      <div className="grid grid-cols-7 gap-1 px-0.5 py-2 text-center text-12 text-secondary">
        {weekdays.map((weekday) => (
          <span key={weekday}>{t(WEEKDAYS[weekday] ?? '')}</span>
        ))}
      </div>
      <Tabs
        tabs={months.map((other) => ({ value: monthKey(other), label: monthKey(other) }))}
        value={monthKey(month)}
        onChange={(tab) => {
          // A tab carries only its key, so the date, the first of that month, is looked up again.
          const selectedMonth = months.find((other) => monthKey(other) === tab);
          if (selectedMonth) onMonthChange(selectedMonth);
        }}
      >
        <TabPages>
          {(tab) => (
            <MonthGrid
              month={months.find((other) => monthKey(other) === tab) ?? month}
              weekdays={weekdays}
              renderDay={renderDay}
            />
          )}
        </TabPages>
      </Tabs>
    </section>
  );
}

interface MonthGridProps {
  month: Date;
  weekdays: readonly number[];
  renderDay: (day: Date) => ReactNode;
}

/**
 * Only the first day is given a column; the others follow it and wrap after seven. For March 2026
 * in German, column 6 becomes grid column 7, and 2 March starts the next row.
 */
function MonthGrid({ month, weekdays, renderDay }: MonthGridProps) {
  return (
    <div className="grid auto-rows-[56px] grid-cols-7 gap-1 px-0.5">
      {daysOf(month).map((day, index) => (
        <div
          key={day.getDate()}
          className="min-w-0"
          style={index === 0 ? { gridColumnStart: firstColumn(month, weekdays) + 1 } : undefined}
        >
          {renderDay(day)}
        </div>
      ))}
    </div>
  );
}

/**
 * Returns the weekdays in the order of the locale's calendar, with 0 for Sunday. The first day
 * isn't taken from the device, as devices disagree about it.
 */
export function weekdaysOf(locale: LocaleTag): number[] {
  const first = firstWeekdayOf(locale);
  // If `first` is 6, this gives [6, 0, 1, 2, 3, 4, 5].
  return Array.from({ length: 7 }, (_, index) => (first + index) % 7);
}

/**
 * Returns the first day of each month, including the months of both limits. Each is counted from
 * the starting month: from November 2025 (10), two entries so far give month 12, which `Date`
 * turns into January 2026. The list is empty if `latest` lies before the month of `earliest`.
 */
export function monthsBetween(earliest: Date, latest: Date): Date[] {
  const months: Date[] = [];
  const [year, month] = [earliest.getFullYear(), earliest.getMonth()];
  for (
    let next = new Date(year, month);
    next <= latest;
    next = new Date(year, month + months.length)
  )
    months.push(next);
  return months;
}

/**
 * Built from calendar fields, as adding 24 hours would miss midnight when the clocks change.
 */
const daysOf = (month: Date): Date[] =>
  Array.from(
    { length: daysInMonth(month) },
    (_, index) => new Date(month.getFullYear(), month.getMonth(), index + 1),
  );

/** Returns the column of the month's first day, counted from 0. */
export const firstColumn = (month: Date, weekdays: readonly number[]): number =>
  weekdays.indexOf(new Date(month.getFullYear(), month.getMonth()).getDay());
