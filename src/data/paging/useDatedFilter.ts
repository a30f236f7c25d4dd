import { useState } from 'react';
import { type DateRange, endOfDay } from '@/lib/dates';
import { serverDate } from '@/net/http';
import { ownDraft } from '@/session';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';

interface Dated<Filter> {
  readonly filter: Filter;
  /** When the day ends on which it was looked at last. */
  readonly today: number;
}

/** Days that end with the present one go on with it. */
function untilToday<Filter extends DateRange>(dated: Dated<Filter>): Dated<Filter> {
  const { filter, today } = dated;
  const end = endOfDay(serverDate());
  if (end.getTime() === today) return dated;
  const goesOn = filter.end.getTime() === today;
  return { filter: goesOn ? { ...filter, end } : filter, today: end.getTime() };
}

const { useDraft: useKept, changeDraft: keep } = ownDraft<Readonly<Record<string, unknown>>>({});

/**
 * `useState` for the filter of a record list: it may be left open overnight, and what is new then
 * belongs to it. One with a name outlives its page.
 */
export function useDatedFilter<Filter extends DateRange>(initial: () => Filter, name?: string) {
  const kept = useKept()[name ?? ''] as Dated<Filter> | undefined;
  const [dated, setDated] = useState(() =>
    untilToday(kept ?? { filter: initial(), today: endOfDay(serverDate()).getTime() }),
  );
  const change = (next: Dated<Filter>) => {
    setDated(next);
    if (name) keep(() => ({ [name]: next }));
  };
  useIntervalTask(1, () => {
    const next = untilToday(dated);
    if (next !== dated) change(next);
  });
  return [dated.filter, (filter: Filter) => change({ ...dated, filter })] as const;
}
