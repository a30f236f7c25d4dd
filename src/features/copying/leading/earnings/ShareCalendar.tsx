import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { sharesOfMonthQuery } from '@/data/copying/leading';
import { earliestWholeMonth, useExchangeToday } from '@/data/exchangeDays';
import { dayForExchange, formatDate } from '@/lib/dates';
import { useText } from '@/texts';
import { MonthCalendar } from '@/ui-kit/MonthCalendar/MonthCalendar';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { GainCalendarDay } from '@/views/assets';
import { signedValueProps } from '../../figures/signedValueProps';
import { showSharesOfDay } from './showSharesOfDay';

const monthOf = (day: Date) => dayForExchange(day).slice(0, 'yyyy-MM'.length);

/** Calendar of the profit shares that the user was paid each day. */
export function ShareCalendar() {
  const t = useText();
  const today = useExchangeToday();
  const [month, setMonth] = useState(today);
  const { data, isError, refetch } = useQuery(sharesOfMonthQuery(monthOf(month)));
  const { value, valueClassName } = signedValueProps(data?.totalProfit);
  return (
    <section className="pt-4">
      <header className="flex flex-wrap items-baseline justify-between gap-x-4 px-4 pb-2">
        <h2 className="font-bold text-14">{t('trade_profitShareDetails')} (USDT)</h2>
        {isError && !data ? (
          <PressableSurface
            onClick={() => refetch()}
            className="touch-target rounded text-12 text-accent"
          >
            {t('common_loadError')}
          </PressableSurface>
        ) : (
          <p className={`font-bold text-14 tabular-nums ${valueClassName}`}>
            <bdi>{value}</bdi>
          </p>
        )}
      </header>
      <div className="px-3">
        <MonthCalendar
          month={month}
          onMonthChange={setMonth}
          earliest={earliestWholeMonth(today)}
          latest={today}
          renderDay={(day) => <ShareDay day={day} today={today} />}
        />
      </div>
    </section>
  );
}

interface ShareDayProps {
  readonly day: Date;
  readonly today: Date;
}

/**
 * While the user swipes, the calendar shows two months. So each day loads the data of its own
 * month.
 */
function ShareDay({ day, today }: ShareDayProps) {
  const { data } = useQuery({
    ...sharesOfMonthQuery(monthOf(day)),
    select: (month) => month.data[dayForExchange(day)] ?? undefined,
  });
  if (day > today) return <GainCalendarDay day={day} />;
  return (
    <PressableSurface
      aria-label={formatDate(day, 'yyyy-MM-dd')}
      aria-description={data}
      onClick={() => showSharesOfDay({ day, today })}
      className="h-full w-full rounded-md"
    >
      <GainCalendarDay day={day} gain={data} />
    </PressableSurface>
  );
}
