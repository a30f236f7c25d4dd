import { useState } from 'react';
import { type DateRange, endOfDay } from '@/lib/dates';
import { serverDate } from '@/net/http';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';

/**
 * `useState` for the filter of a record list. Days that end with the present one go on with it: a
 * list may be left open overnight, and what is new then belongs to it.
 */
export function useDatedFilter<Filter extends DateRange>(initial: () => Filter) {
  const [filter, setFilter] = useState(initial);
  const [today, setToday] = useState(() => endOfDay(serverDate()).getTime());
  useIntervalTask(1, () => {
    const end = endOfDay(serverDate());
    if (end.getTime() === today) return;
    setToday(end.getTime());
    if (filter.end.getTime() === today) setFilter({ ...filter, end });
  });
  return [filter, setFilter] as const;
}
