import { useState } from 'react';
import { chooseMonth } from '@/ui-kit/DatePicker/chooseDate';
import { type StatementMonth, windowStartAround, windowStartIncluding } from './months';
import { useIsWide } from './useIsWide';

const [NARROW_CHART_MONTHS, WIDE_CHART_MONTHS] = [3, 5];

const firstDayOf = (month: string) =>
  new Date(Number(month.slice(0, 4)), Number(month.slice(5)) - 1);

/** State of the month chart: the selected month, at first the latest, and the visible months. */
export function useMonthSelection(months: readonly StatementMonth[]) {
  const size = useIsWide() ? WIDE_CHART_MONTHS : NARROW_CHART_MONTHS;
  const last = months.length - 1;
  const [selection, setSelection] = useState<{
    readonly month: string;
    readonly firstVisible: number;
  } | null>(null);
  const storedIndex = months.findIndex(({ month }) => month === selection?.month);
  const index = storedIndex < 0 ? last : storedIndex;
  const firstVisible = windowStartIncluding(
    index,
    selection?.firstVisible ?? months.length - size,
    size,
  );
  const choose = (next: number, newFirstVisible = windowStartIncluding(next, firstVisible, size)) =>
    setSelection({ month: months[next]?.month ?? '', firstVisible: newFirstVisible });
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
    visibleMonths: months.slice(firstVisible, firstVisible + size),
    choose: (chosen: string) => choose(months.findIndex(({ month }) => month === chosen)),
    back: index > 0 ? () => choose(index - 1) : undefined,
    forward: index < last ? () => choose(index + 1) : undefined,
    selectInPicker,
  };
}

const isSameMonth = (month: string, day: Date) =>
  firstDayOf(month).getFullYear() === day.getFullYear() &&
  firstDayOf(month).getMonth() === day.getMonth();
