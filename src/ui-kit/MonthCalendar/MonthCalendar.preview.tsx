/*
 * Previews the month calendar with made-up profits for this month and the five before it; the
 * displayed month is kept in state here, and future days show only their number.
 */
import { useState } from 'react';
import { formatCompact } from '@/lib/numbers';
import type { Preview } from '../preview/Preview';
import { MonthCalendar } from './MonthCalendar';

const today = new Date();

function Day({ day }: { day: Date }) {
  // One day advances the angle by 86.4e6 / 3e7 = 2.88, almost half a turn, so gains and losses
  // mostly alternate, within ±3000.
  const profit = Math.sin(day.getTime() / 3e7) * 3000;
  // Days start at midnight, so today itself isn't in the future.
  const isFuture = day > today;
  const colour = profit > 0 ? 'bg-rise/15 text-rise' : 'bg-fall/15 text-fall';
  return (
    <div
      className={`flex h-full flex-col items-center justify-center rounded-md ${isFuture ? '' : colour}`}
    >
      <span className="font-medium text-12">{day.getDate()}</span>
      {!isFuture && (
        <span dir="ltr" className="max-w-full truncate text-10">
          {formatCompact(profit)}
        </span>
      )}
    </div>
  );
}

/**
 * In February, month 1 - 5 = -4, which `Date` turns into September of the previous year.
 */
function ProfitCalendar() {
  const [month, setMonth] = useState(today);
  return (
    <MonthCalendar
      month={month}
      onMonthChange={setMonth}
      earliest={new Date(today.getFullYear(), today.getMonth() - 5)}
      latest={today}
      renderDay={(day) => <Day day={day} />}
    />
  );
}

const preview: Preview = { 'profit by day': ProfitCalendar };

export default preview;
