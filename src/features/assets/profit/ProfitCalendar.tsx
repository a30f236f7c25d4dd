/*
 * Shows a month of daily profits under a header with the month's total. Header and day cells read
 * the month query by account and "yyyy-MM", so cells of the same month share one cached result and
 * no data is passed down to them. Changing the month in the calendar updates `month`, which makes
 * the header read another query.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { useAmountMask, useAmountsHidden } from '@/data/assets/display';
import { earliestWholeMonth } from '@/data/exchangeDays';
import { dayForExchange } from '@/lib/dates';
import { useText } from '@/texts';
import { MonthCalendar } from '@/ui-kit/MonthCalendar/MonthCalendar';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { GainCalendarDay, gainColour, shortGainText } from '@/views/assets';
import { type ProfitAccount, profitQueries } from './profitQueries';

interface ProfitCalendarProps {
  readonly account: ProfitAccount;
  readonly title: string;
  readonly today: Date;
}

/** Calendar with the profit of each day. */
export function ProfitCalendar({ account, title, today }: ProfitCalendarProps) {
  const t = useText();
  const maskAmount = useAmountMask();
  const isHidden = useAmountsHidden();
  const [month, setMonth] = useState(today);
  // The slice keeps seven characters, so a day such as "2024-05-17" becomes the month "2024-05".
  // Only a change of month leads to another query.
  const days = useQuery(
    profitQueries.month(account, dayForExchange(month).slice(0, 'yyyy-MM'.length)),
  );
  // Null while the month loads as well as when it has no total; the header then leaves the figure
  // out.
  const total = days.data?.total ?? null;
  // The retry button needs an error and no data, so a failed reload leaves the total that was
  // loaded before in place.
  return (
    <section className="pt-8">
      <header className="flex flex-wrap items-baseline justify-between gap-x-4 px-4 pb-2">
        <h2 className="font-bold text-16">{title}</h2>
        {total !== null && (
          <p className={`font-bold text-18 tabular-nums ${isHidden ? '' : gainColour(total)}`}>
            <bdi>{maskAmount(shortGainText(total, ' USD'))}</bdi>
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
          earliest={earliestWholeMonth(today)}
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

/**
 * Loads the month of its own day: while the user swipes, the neighbouring month is displayed too.
 */
function DayCell({ account, day, today }: DayCellProps) {
  const isHidden = useAmountsHidden();
  const dayName = dayForExchange(day);
  const { data } = useQuery({
    ...profitQueries.month(account, dayName.slice(0, 'yyyy-MM'.length)),
    // Picks one day from the shared month. A day without an entry gives undefined, just like a
    // month that is still loading.
    select: ({ days }) => days.get(dayName),
  });
  // A day later than `today` gets no gain, even if the loaded month has an entry for it.
  return <GainCalendarDay day={day} gain={day > today ? undefined : data} isHidden={isHidden} />;
}
