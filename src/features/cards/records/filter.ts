import { type DateRange, lastMonths } from '@/lib/dates';
import { serverDate } from '@/net/http';

/**
 * Types and states have the names that the exchange uses in requests. An empty list stands for all.
 */
export interface CardRecordFilter extends DateRange {
  readonly types: readonly string[];
  readonly states: readonly string[];
}

const MONTHS = 6;

export const defaultCardFilter = (): CardRecordFilter => ({
  types: [],
  states: [],
  ...lastMonths(MONTHS, serverDate()),
});

/**
 * Returns the fields that all requests for card records have in common. Without a filter, all
 * records are returned.
 */
export const cardRecordsBody = (
  cardNo: string,
  filter: CardRecordFilter | null,
  { page, size }: { readonly page: number; readonly size: number },
) => ({
  cardNo,
  pageNum: page,
  pageSize: size,
  status: filter?.states.join(',') ?? '',
  startTime: filter?.start.toISOString() ?? '',
  endTime: filter?.end.toISOString() ?? '',
});

/** Query key of all records and statements, for `invalidateQueries` after a change to a card. */
export const cardRecordsKey = { queryKey: ['cards', 'records'] };
