/*
 * Turns a date into up to three wheels and back. The limits decide which years are offered, the
 * year decides the months, and year and month decide the days. A turn of any wheel goes through
 * `changeDate`, which combines the new number with the other two and reports a complete date. The
 * component has no state, so the wheels move on only when the parent passes the new value back.
 */
import { zeroPaddedText } from '@/lib/text/zeroPaddedText';
import { useText } from '@/texts';
import { Wheel, WheelFrame } from '../Wheel/Wheel';
import {
  type DateLimits,
  dateOnWheels,
  daysWithin,
  monthsWithin,
  nearestDate,
  type WheelRange,
  yearsWithin,
} from './dateLimits';

/**
 * In the order of `getMonth`, which counts from 0, so the number on the month wheel is also the
 * index here.
 */
const MONTHS = [
  'kit_january',
  'kit_february',
  'kit_march',
  'kit_april',
  'kit_may',
  'kit_june',
  'kit_july',
  'kit_august',
  'kit_september',
  'kit_october',
  'kit_november',
  'kit_december',
];

interface DateWheelsProps extends DateLimits {
  value: Date;
  /**
   * Called with the start of the chosen day, or of the first day of the month if `monthOnly` is
   * set.
   */
  onChange: (date: Date) => void;
  /** Whether to leave out the wheel for the day. */
  monthOnly?: boolean | undefined;
}

/** Wheels for year, month and day. They only offer dates within the limits. */
export function DateWheels({ value, onChange, monthOnly = false, ...limits }: DateWheelsProps) {
  const t = useText();
  // The wheels start from a date within the limits even if `value` is outside them. Otherwise its
  // number could be missing from a wheel's range, and the index would point to no item.
  const selectedDate = nearestDate(limits, value);
  const [year, month, day] = [
    selectedDate.getFullYear(),
    selectedDate.getMonth(),
    selectedDate.getDate(),
  ];
  // The three numbers may not form a valid date: turning from 31 March 2024 to February asks for
  // 31 February, and the result is the 29th.
  const changeDate = (nextYear: number, nextMonth: number, nextDay: number) => {
    const date = dateOnWheels(limits, nextYear, nextMonth, nextDay);
    // The limits are applied first, and then the day is dropped. With an earliest date of 10 June,
    // choosing that June therefore reports 1 June, which is before the limit.
    onChange(monthOnly ? new Date(date.getFullYear(), date.getMonth()) : date);
  };
  return (
    <WheelFrame>
      <NumberWheel
        label={t('kit_year')}
        range={yearsWithin(limits)}
        value={year}
        onChange={(next) => changeDate(next, month, day)}
        format={String}
      />
      <NumberWheel
        label={t('kit_month')}
        range={monthsWithin(limits, year)}
        value={month}
        onChange={(next) => changeDate(year, next, day)}
        format={(monthIndex) => t(MONTHS[monthIndex] ?? '')}
      />
      {!monthOnly && (
        <NumberWheel
          label={t('kit_day')}
          range={daysWithin(limits, year, month)}
          value={day}
          onChange={(next) => changeDate(year, month, next)}
          format={(dayOfMonth) => zeroPaddedText(dayOfMonth, 2)}
        />
      )}
    </WheelFrame>
  );
}

interface NumberWheelProps {
  label: string;
  range: WheelRange;
  value: number;
  onChange: (value: number) => void;
  format: (value: number) => string;
}

/**
 * Translates between numbers and positions on the wheel. For the range 2024 to 2026, the value
 * 2025 is at index 1, and selecting index 2 reports 2026. Both ends are included, hence the + 1.
 */
function NumberWheel({ label, range: [first, last], value, onChange, format }: NumberWheelProps) {
  return (
    <Wheel
      label={label}
      items={Array.from({ length: last - first + 1 }, (_, index) => format(first + index))}
      index={value - first}
      onChange={(index) => onChange(first + index)}
    />
  );
}
