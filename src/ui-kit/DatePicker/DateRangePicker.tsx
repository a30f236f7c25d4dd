import { useState } from 'react';
import { type DateRange, formatDate } from '@/lib/dates';
import { useText } from '@/texts';
import { Chip } from '../Chip/Chip';
import { ChoiceButton } from '../ChoiceButton/ChoiceButton';
import { DateWheels } from './DateWheels';
import type { DateLimits } from './dateLimits';
import { isSameRange, quickRanges, withRangeEnd, withRangeStart } from './dateLimits';

interface DateRangePickerProps extends Partial<DateLimits> {
  /** End of today by the exchange's clock. The date on the phone can be a day behind. */
  latest: Date;
  value: DateRange;
  /**
   * Called with whole days, from the first second of the first day to the last second of the last.
   */
  onChange: (range: DateRange) => void;
}

/**
 * Date range for the filters of record lists. The user selects a quick range, or sets the start and
 * the end on the wheels.
 */
export function DateRangePicker({ value, onChange, earliest, latest }: DateRangePickerProps) {
  const t = useText();
  const [edited, setEdited] = useState<keyof DateRange>('start');
  const limits = { earliest: earliest ?? new Date(2000, 0, 1), latest };
  const change = (next: DateRange) => {
    if (!isSameRange(next, value)) onChange(next);
  };
  return (
    <div className="space-y-3">
      <h3 className="font-medium text-14">{t('kit_time')}</h3>
      <div className="grid grid-cols-3 gap-2">
        {quickRanges(latest, limits).map(({ name, range }) => (
          <Chip
            key={name}
            label={t(name)}
            selected={isSameRange(range, value)}
            onClick={() => change(range)}
          />
        ))}
      </div>
      <div className="flex items-center gap-3">
        <DateBox
          label={t('kit_startDate')}
          date={value.start}
          isEdited={edited === 'start'}
          onClick={() => setEdited('start')}
        />
        <span className="text-hint">—</span>
        <DateBox
          label={t('kit_endDate')}
          date={value.end}
          isEdited={edited === 'end'}
          onClick={() => setEdited('end')}
        />
      </div>
      <DateWheels
        {...limits}
        value={value[edited]}
        onChange={(day) =>
          change(edited === 'start' ? withRangeStart(day, value, limits) : withRangeEnd(day, value))
        }
      />
    </div>
  );
}

interface DateBoxProps {
  label: string;
  date: Date;
  isEdited: boolean;
  onClick: () => void;
}

function DateBox({ label, date, isEdited, onClick }: DateBoxProps) {
  const dateText = formatDate(date, 'yyyy-MM-dd');
  return (
    <ChoiceButton
      aria-label={`${label} ${dateText}`}
      selected={isEdited}
      onClick={onClick}
      className="h-10 flex-1 rounded-[10px] border text-14 tabular-nums"
    >
      {dateText}
    </ChoiceButton>
  );
}
