import { useState } from 'react';
import { type DateRange, endOfDay } from '@/lib/dates';
import { serverDate } from '@/net/http';
import { createUserDraft } from '@/session';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';

interface Dated<Filter> {
  readonly filter: Filter;
  /** End of the day on which the filter was last updated, in milliseconds. */
  readonly today: number;
}

/** Extends a range that ended on the last known day to the current day. */
function untilToday<Filter extends DateRange>(dated: Dated<Filter>): Dated<Filter> {
  const { filter, today } = dated;
  const end = endOfDay(serverDate());
  if (end.getTime() === today) return dated;
  const goesOn = filter.end.getTime() === today;
  return { filter: goesOn ? { ...filter, end } : filter, today: end.getTime() };
}

const { useDraft: useKept, changeDraft: keep } = createUserDraft<Readonly<Record<string, unknown>>>(
  {},
);

/**
 * Like `useState`, for the filter of a record list. If a page stays open overnight, a range that
 * ended today is extended, to include new records. A filter with a name is kept after its page is
 * closed.
 */
export function useDateRangeFilter<Filter extends DateRange>(initial: () => Filter, name?: string) {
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
