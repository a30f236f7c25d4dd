import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { useAmountsHidden, useAmountText } from '@/data/assets/display';
import { dayForExchange } from '@/lib/dates';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatCompact } from '@/lib/numbers';
import { useText } from '@/texts';
import { MonthCalendar } from '@/ui-kit/MonthCalendar/MonthCalendar';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { gainColour, shortGainText } from '@/views/assets';
import { daysBefore } from './exchangeDays';
import { type ProfitAccount, profitQueries } from './profitQueries';

const KEPT_DAYS = 179;

/** The exchange tells whole months only. */
function earliestMonth(today: Date): Date {
  const first = daysBefore(today, KEPT_DAYS);
  return first.getDate() === 1 ? first : new Date(first.getFullYear(), first.getMonth() + 1, 1);
}

interface ProfitCalendarProps {
  readonly account: ProfitAccount;
  readonly title: string;
  readonly today: Date;
}

/** What each day of a month has earned. */
export function ProfitCalendar({ account, title, today }: ProfitCalendarProps) {
  const t = useText();
  const hide = useAmountText();
  const isHidden = useAmountsHidden();
  const [month, setMonth] = useState(today);
  const days = useQuery(profitQueries.month(account, dayForExchange(month).slice(0, 7)));
  const total = days.data?.total ?? null;
  return (
    <section className="pt-8">
      <header className="flex flex-wrap items-baseline justify-between gap-x-4 px-4 pb-2">
        <h2 className="font-bold text-16">{title}</h2>
        {total !== null && (
          <p className={`font-bold text-18 tabular-nums ${isHidden ? '' : gainColour(total)}`}>
            <bdi>{hide(shortGainText(total, ' USD'))}</bdi>
          </p>
        )}
        {days.isError && !days.data && (
          <PressableSurface
            onClick={() => days.refetch()}
            className="touch-target rounded text-12 text-accent"
          >
            {t('common_loadError')}
          </PressableSurface>
        )}
      </header>
      <div className="px-3">
        <MonthCalendar
          month={month}
          onMonthChange={setMonth}
          earliest={earliestMonth(today)}
          latest={today}
          renderDay={(day) => <DayCell account={account} day={day} today={today} />}
        />
      </div>
    </section>
  );
}

interface DayCellProps {
  readonly account: ProfitAccount;
  readonly day: Date;
  readonly today: Date;
}

/** A page that is only passing by asks for its own month. */
function DayCell({ account, day, today }: DayCellProps) {
  const hide = useAmountText();
  const isHidden = useAmountsHidden();
  const name = dayForExchange(day);
  const { data } = useQuery({
    ...profitQueries.month(account, name.slice(0, 'yyyy-MM'.length)),
    select: ({ days }) => days.get(name),
  });
  const gain = day > today ? undefined : data;
  const sign = isHidden ? 0 : toDecimalOrZero(gain).cmp(0);
  return (
    <div
      className={`flex h-full flex-col items-center justify-center gap-0.5 rounded-md px-0.5 ${gain === undefined ? '' : GROUNDS[sign]}`}
    >
      <span className="font-medium text-12 tabular-nums">{day.getDate()}</span>
      {gain !== undefined && (
        <ShrinkText min={9} className="max-w-full text-11 tabular-nums">
          <bdi>{hide(dayGainText(gain))}</bdi>
        </ShrinkText>
      )}
    </div>
  );
}

const GROUNDS: Readonly<Record<number, string>> = {
  [-1]: 'bg-fall/20 dark:bg-fall/30',
  0: 'bg-fill text-secondary',
  1: 'bg-rise/20 dark:bg-rise/30',
};

/** Three digits are what a day has room for: "+1.23K", "+57.9", "-0.12". */
function dayGainText(gain: string): string {
  const value = toDecimalOrZero(gain);
  if (value.isZero()) return '0';
  const size = value.abs();
  const places = size.gte(1000) ? 2 : size.gte(100) ? 0 : size.gte(10) ? 1 : 2;
  return `${value.gt(0) ? '+' : ''}${formatCompact(value, places)}`;
}
