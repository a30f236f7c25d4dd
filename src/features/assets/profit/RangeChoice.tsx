import { CalendarDays } from 'lucide-react';
import type { DateRange } from '@/lib/dates';
import { addMonthsClamped, startOfDay } from '@/lib/dates';
import { useText } from '@/texts';
import { Chip } from '@/ui-kit/Chip/Chip';
import { Choice } from '@/ui-kit/Choice/Choice';
import { chooseDateRange } from '@/ui-kit/DatePicker/chooseDate';
import { Icon } from '@/ui-kit/Icon';
import { daysBefore, exchangeToday, nameOfDay } from './exchangeDays';

export interface ProfitRange extends DateRange {
  readonly kind: 'week' | 'month' | 'custom';
}

/** Today is the last of so many days. */
const lastDays = (kind: 'week' | 'month', days: number): ProfitRange => {
  const end = exchangeToday();
  return { kind, end, start: daysBefore(end, days - 1) };
};

export const lastWeek = () => lastDays('week', 7);

const LONGEST = 358;

interface RangeChoiceProps {
  readonly value: ProfitRange;
  readonly onChange: (range: ProfitRange) => void;
}

/** Of which days gains are told. */
export function RangeChoice({ value, onChange }: RangeChoiceProps) {
  const t = useText();
  const choose = async () => {
    const today = exchangeToday();
    const halfYear = { start: startOfDay(addMonthsClamped(today, -6)), end: today };
    const range = await chooseDateRange({
      initial: value.kind === 'custom' ? value : halfYear,
      standard: halfYear,
      earliest: daysBefore(today, LONGEST),
      latest: today,
    });
    if (range) onChange({ kind: 'custom', ...range });
  };
  const isCustom = value.kind === 'custom';
  return (
    <div className="flex flex-wrap items-center gap-2 px-4">
      <Chip
        label={t('assets_last7D')}
        selected={value.kind === 'week'}
        onClick={() => onChange(lastWeek())}
      />
      <Chip
        label={t('assets_last30D')}
        selected={value.kind === 'month'}
        onClick={() => onChange(lastDays('month', 30))}
      />
      <Choice
        chosen={isCustom}
        onClick={choose}
        className="touch-target flex min-h-8 min-w-0 items-center gap-1.5 rounded-lg px-3 text-12 tabular-nums"
      >
        {isCustom
          ? `${nameOfDay(value.start)} — ${nameOfDay(value.end)}`
          : t('assets_agentCustomDate')}
        <Icon icon={CalendarDays} size={14} />
      </Choice>
    </div>
  );
}
