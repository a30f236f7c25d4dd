/*
 * Offers the last 7 days, the last 30 days or days of the user's choice, and converts that choice
 * to a first and a last day. The component keeps no state: it reports a new `ProfitRange` through
 * `onChange` and expects it back as `value`. `daysOfRange` is used by the page for its chart query
 * and here for the button's label, so both refer to the same days.
 */
import { CalendarDays } from 'lucide-react';
import { daysBefore } from '@/data/exchangeDays';
import { addMonthsClamped, type DateRange, formatDate } from '@/lib/dates';
import { useText } from '@/texts';
import { Chip } from '@/ui-kit/Chip/Chip';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { chooseDateRange } from '@/ui-kit/DatePicker/chooseDate';
import { Icon } from '@/ui-kit/Icon';

export interface ProfitRange {
  readonly kind: 'week' | 'month' | 'custom';
  /** Days that the user picked last, even if another range is selected now. */
  readonly custom: DateRange | null;
}

const LAST_DAYS = { week: 7, month: 30 };
/**
 * Counted back from today, so the picker offers 359 days including today.
 */
const MAX_DAYS_BACK = 358;

/** Returns the days to show. A week or a month ends with today, which counts as one of its days. */
export function daysOfRange({ kind, custom }: ProfitRange, today: Date): DateRange {
  if (kind === 'custom' && custom) return custom;
  // A custom range without picked days ends up here too and is treated as a week.
  const count = LAST_DAYS[kind === 'month' ? 'month' : 'week'];
  // Both ends belong to the range, hence one day less: if today is the 10th, a week starts on the
  // 4th, and the 4th to the 10th are seven days.
  return { start: daysBefore(today, count - 1), end: today };
}

const dayText = (day: Date) => formatDate(day, 'yyyy-MM-dd');

interface RangeChoiceProps {
  readonly value: ProfitRange;
  readonly onChange: (range: ProfitRange) => void;
  readonly today: Date;
}

/** Selects the days for which profits are displayed. */
export function RangeChoice({ value, onChange, today }: RangeChoiceProps) {
  const t = useText();
  const chooseDays = async () => {
    // The picker opens with this range until the user has picked days, and returns to it on reset.
    const halfYear = { start: addMonthsClamped(today, -6), end: today };
    const custom = await chooseDateRange({
      initial: value.custom ?? halfYear,
      resetRange: halfYear,
      earliest: daysBefore(today, MAX_DAYS_BACK),
      latest: today,
    });
    // Without a result from the picker nothing is reported, so the current range stays selected.
    if (custom) onChange({ kind: 'custom', custom });
  };
  const { start, end } = daysOfRange(value, today);
  const isCustom = value.kind === 'custom';
  // The week and month chips copy `value`, which keeps the picked days for the next time the
  // picker opens. The button shows dates only while the custom range is selected.
  return (
    <div className="flex flex-wrap items-center gap-2 px-4">
      <Chip
        label={t('assets_last7D')}
        selected={value.kind === 'week'}
        onClick={() => onChange({ ...value, kind: 'week' })}
      />
      <Chip
        label={t('assets_last30D')}
        selected={value.kind === 'month'}
        onClick={() => onChange({ ...value, kind: 'month' })}
      />
      <ChoiceButton
        selected={isCustom}
        onClick={chooseDays}
        className="touch-target flex min-h-8 min-w-0 items-center gap-1.5 rounded-lg border px-3 text-12 tabular-nums"
      >
        {isCustom ? `${dayText(start)} — ${dayText(end)}` : t('assets_agentCustomDate')}
        <Icon icon={CalendarDays} size={14} />
      </ChoiceButton>
    </div>
  );
}
