import { type DateRange, lastMonths } from '@/lib/dates';
import { serverDate } from '@/net/http';

/** Types and states as the exchange names them in requests; none of either for all. */
export interface CardRecordFilter extends DateRange {
  readonly types: readonly string[];
  readonly states: readonly string[];
}

const MONTHS = 6;

export const usualFilter = (): CardRecordFilter => ({
  types: [],
  states: [],
  ...lastMonths(MONTHS, serverDate()),
});

/** What every record request of a card says. Without a filter it finds them all. */
export const askFor = (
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

/** For `invalidateQueries`, when something has moved. */
export const cardRecords = { queryKey: ['cards', 'records'] };
