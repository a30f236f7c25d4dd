import { useState } from 'react';
import { chooseMonth } from '@/ui-kit/DatePicker/chooseDate';
import { type StatementMonth, windowStartAround, windowStartIncluding } from './months';
import { useIsWide } from './useIsWide';

const [NARROW_CHART_MONTHS, WIDE_CHART_MONTHS] = [3, 5];

const firstDayOf = (month: string) =>
  new Date(Number(month.slice(0, 4)), Number(month.slice(5)) - 1);

/** Holds which month is chosen, at first the latest, and which months the chart shows. */
export function useMonthSelection(months: readonly StatementMonth[]) {
  const size = useIsWide() ? WIDE_CHART_MONTHS : NARROW_CHART_MONTHS;
  const last = months.length - 1;
  const [selection, setSelection] = useState<{
    readonly month: string;
    readonly first: number;
  } | null>(null);
  const storedIndex = months.findIndex(({ month }) => month === selection?.month);
  const index = storedIndex < 0 ? last : storedIndex;
  const first = windowStartIncluding(index, selection?.first ?? months.length - size, size);
  const choose = (next: number, newFirst = windowStartIncluding(next, first, size)) =>
    setSelection({ month: months[next]?.month ?? '', first: newFirst });
  const selected = months[index]?.month ?? '';

  async function selectInPicker() {
    const [earliest, latest] = [months[0]?.month ?? selected, months[last]?.month ?? selected];
    const day = await chooseMonth({
      earliest: firstDayOf(earliest),
      latest: firstDayOf(latest),
      initial: firstDayOf(selected),
    });
    const next = months.findIndex(({ month }) => day && isSameMonth(month, day));
    if (next >= 0) choose(next, windowStartAround(next, months.length, size));
  }
  return {
    selected,
    visibleMonths: months.slice(first, first + size),
    choose: (month: string) => choose(months.findIndex((one) => one.month === month)),
    back: index > 0 ? () => choose(index - 1) : undefined,
    forward: index < last ? () => choose(index + 1) : undefined,
    selectInPicker,
  };
}

const isSameMonth = (month: string, day: Date) =>
  firstDayOf(month).getFullYear() === day.getFullYear() &&
  firstDayOf(month).getMonth() === day.getMonth();
