import { useState } from 'react';
import { type DateRange, endOfDay } from '@/lib/dates';
import { serverDate } from '@/net/http';
import { createUserDraft } from '@/session';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';

const CHECK_SECONDS = 1;

interface DatedFilter<Filter> {
  readonly filter: Filter;
  /** End of the day on which the filter was last updated, in milliseconds. */
  readonly today: number;
}

/** Extends a range that ended on the last known day to the current day. */
function extendToToday<Filter extends DateRange>(dated: DatedFilter<Filter>): DatedFilter<Filter> {
  const { filter, today } = dated;
  const end = endOfDay(serverDate());
  if (end.getTime() === today) return dated;
  const endedToday = filter.end.getTime() === today;
  return { filter: endedToday ? { ...filter, end } : filter, today: end.getTime() };
}

const { useDraft: useCachedFilters, changeDraft: cacheFilter } = createUserDraft<
  Readonly<Record<string, unknown>>
>({});

/**
 * Like `useState`, for the filter of a record list. If a page stays open overnight, a range that
 * ended today is extended, to include new records. A filter with a name is kept after its page is
 * closed.
 */
export function useDateRangeFilter<Filter extends DateRange>(initial: () => Filter, name?: string) {
  const cached = useCachedFilters()[name ?? ''] as DatedFilter<Filter> | undefined;
  const [dated, setDated] = useState(() =>
    extendToToday(cached ?? { filter: initial(), today: endOfDay(serverDate()).getTime() }),
  );
  const change = (next: DatedFilter<Filter>) => {
    setDated(next);
    if (name) cacheFilter(() => ({ [name]: next }));
  };
  useIntervalTask(CHECK_SECONDS, () => {
    const next = extendToToday(dated);
    if (next !== dated) change(next);
  });
  return [dated.filter, (filter: Filter) => change({ ...dated, filter })] as const;
}
