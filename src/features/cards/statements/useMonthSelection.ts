import { useState } from 'react';
import { chooseMonth } from '@/ui-kit/DatePicker/chooseDate';
import { type StatementMonth, windowStartAround, windowStartIncluding } from './months';
import { useIsWide } from './useIsWide';

const [FEW, MORE] = [3, 5];

const dayIn = (month: string) => new Date(Number(month.slice(0, 4)), Number(month.slice(5)) - 1);

/** Holds which month is chosen, at first the latest, and which months the chart shows. */
export function useMonthSelection(months: readonly StatementMonth[]) {
  const size = useIsWide() ? MORE : FEW;
  const last = months.length - 1;
  const [place, setPlace] = useState<{ readonly month: string; readonly first: number } | null>(
    null,
  );
  const found = months.findIndex(({ month }) => month === place?.month);
  const index = found < 0 ? last : found;
  const first = windowStartIncluding(index, place?.first ?? months.length - size, size);
  const choose = (next: number, around = windowStartIncluding(next, first, size)) =>
    setPlace({ month: months[next]?.month ?? '', first: around });
  const chosen = months[index]?.month ?? '';

  async function pick() {
    const [earliest, latest] = [months[0]?.month ?? chosen, months[last]?.month ?? chosen];
    const day = await chooseMonth({
      earliest: dayIn(earliest),
      latest: dayIn(latest),
      initial: dayIn(chosen),
    });
    const next = months.findIndex(({ month }) => day && isIn(month, day));
    if (next >= 0) choose(next, windowStartAround(next, months.length, size));
  }
  return {
    chosen,
    shown: months.slice(first, first + size),
    choose: (month: string) => choose(months.findIndex((one) => one.month === month)),
    back: index > 0 ? () => choose(index - 1) : undefined,
    forward: index < last ? () => choose(index + 1) : undefined,
    pick,
  };
}

const isIn = (month: string, day: Date) =>
  dayIn(month).getFullYear() === day.getFullYear() && dayIn(month).getMonth() === day.getMonth();
