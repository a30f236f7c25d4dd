import { pagedQuery } from '@/data/paging';
import { type DateRange, lastMonths } from '@/lib/dates';
import { anything, integer, lenientList, list, optional, type Reader, record } from '@/lib/read';
import { dataOrThrow, post, serverDate } from '@/net/http';
import { type FundRecord, fundRecordId, readFundRecord } from './FundRecord';
import { type FundKindFilter, recordTypeOf } from './fundKinds';

export interface FundRecordFilter extends DateRange {
  readonly kind: FundKindFilter;
  /** Empty for all coins. */
  readonly coin: string;
}

/** Everything of the last month. */
export const usualFundFilter = (): FundRecordFilter => ({
  kind: 'all',
  coin: '',
  ...lastMonths(1, serverDate()),
});

export interface FundRecordPage {
  readonly records: readonly FundRecord[];
  /** All that fit the filter, on this page and others. */
  readonly total: number;
}

const readPage: Reader<FundRecordPage> = (value) => {
  const { records, total } = record({
    records: optional(list(anything), []),
    total: optional(integer, 0),
  })(value);
  return { records: lenientList(readFundRecord)(records), total };
};

/** The exchange's days are those of UTC: they hold all of the user's own days. */
const dayOf = (time: Date) => time.toISOString().slice(0, 'yyyy-MM-dd'.length);

const SIZE = 10;

/** What has come into the spot account and left it, the latest first. */
export async function fetchFundRecords(
  { kind, coin, start, end }: FundRecordFilter,
  { page = 1, size = SIZE, signal }: { page?: number; size?: number; signal?: AbortSignal } = {},
): Promise<FundRecordPage> {
  const body = {
    pageNum: page,
    pageSize: size,
    coinSymbol: coin,
    recordType: recordTypeOf(kind),
    startTime: dayOf(start),
    endTime: dayOf(end),
  };
  const request = { body, read: readPage, ...(signal && { signal }) };
  return dataOrThrow(await post('/spot/api/user/assets/spot/getRecordList', request));
}

const SECOND = 1000;

/** What the days of UTC hold beyond the user's own days isn't asked for. */
export const isWithin =
  ({ start, end }: DateRange) =>
  ({ changeTimestamp: time }: Pick<FundRecord, 'changeTimestamp'>) =>
    time < 0 || (time >= start.getTime() && time < end.getTime() + SECOND);

const LISTS = 'fundRecords';

/** For `usePagedList`. */
export const fundRecordList = (filter: FundRecordFilter) =>
  pagedQuery({
    queryKey: [LISTS, filter],
    firstPage: 1,
    idOf: fundRecordId,
    staleTime: 0,
    async load(page, signal) {
      const { records, total } = await fetchFundRecords(filter, { page, signal });
      return {
        items: records.filter(isWithin(filter)),
        nextPage: page * SIZE < total ? page + 1 : null,
      };
    },
  });

/** For `invalidateQueries`, after what has changed one of the records. */
export const fundRecordLists = { queryKey: [LISTS] };
