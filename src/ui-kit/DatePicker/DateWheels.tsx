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
  const shown = nearestDate(limits, value);
  const [year, month, day] = [shown.getFullYear(), shown.getMonth(), shown.getDate()];
  const turn = (nextYear: number, nextMonth: number, nextDay: number) => {
    const date = dateOnWheels(limits, nextYear, nextMonth, nextDay);
    onChange(monthOnly ? new Date(date.getFullYear(), date.getMonth()) : date);
  };
  return (
    <WheelFrame>
      <NumberWheel
        label={t('kit_year')}
        span={yearsWithin(limits)}
        value={year}
        onChange={(next) => turn(next, month, day)}
        format={String}
      />
      <NumberWheel
        label={t('kit_month')}
        span={monthsWithin(limits, year)}
        value={month}
        onChange={(next) => turn(year, next, day)}
        format={(shownMonth) => t(MONTHS[shownMonth] ?? '')}
      />
      {!monthOnly && (
        <NumberWheel
          label={t('kit_day')}
          span={daysWithin(limits, year, month)}
          value={day}
          onChange={(next) => turn(year, month, next)}
          format={(shownDay) => zeroPaddedText(shownDay, 2)}
        />
      )}
    </WheelFrame>
  );
}

interface NumberWheelProps {
  label: string;
  span: WheelRange;
  value: number;
  onChange: (value: number) => void;
  format: (value: number) => string;
}

function NumberWheel({ label, span: [first, last], value, onChange, format }: NumberWheelProps) {
  return (
    <Wheel
      label={label}
      items={Array.from({ length: last - first + 1 }, (_, index) => format(first + index))}
      index={value - first}
      onChange={(index) => onChange(first + index)}
    />
  );
}
