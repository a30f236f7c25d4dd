import { queryOptions } from '@tanstack/react-query';
import { everyRecord, fetchRecords, type RecordSource, recordPages } from '@/data/paging';
import { type DateRange, endOfDay, isInMilliseconds, lastMonths } from '@/lib/dates';
import { toDecimalOrZero } from '@/lib/decimal';
import { serverDate } from '@/net/http';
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

/** The exchange's days are those of UTC: they hold all of the user's own days. */
const dayOf = (time: Date) => time.toISOString().slice(0, 'yyyy-MM-dd'.length);

/** What the days of UTC hold beyond the user's own days isn't asked for. A record that doesn't tell its time stays. */
export const isWithin =
  ({ start, end }: DateRange) =>
  ({ changeTimestamp: time }: Pick<FundRecord, 'changeTimestamp'>) =>
    !isInMilliseconds(time) || (time >= start.getTime() && time <= end.getTime());

const fundSource = (filter: FundRecordFilter): RecordSource<FundRecord> => ({
  path: '/spot/api/user/assets/spot/getRecordList',
  ask: ({ page, size }) => ({
    body: {
      pageNum: page,
      pageSize: size,
      coinSymbol: filter.coin,
      recordType: recordTypeOf(filter.kind),
      startTime: dayOf(filter.start),
      endTime: dayOf(filter.end),
    },
  }),
  list: 'records',
  count: 'total',
  read: readFundRecord,
  arrange: (records) => records.filter(isWithin(filter)),
  size: 10,
});

const MANY = 100;

/** What has come into the spot account and left it, the latest first: for who looks for a record. */
export const fetchFundRecords = async (filter: FundRecordFilter) =>
  (await fetchRecords(fundSource(filter), { size: MANY })).items;

const LISTS = 'fundRecords';

/** For `usePagedList`. */
export const fundRecordList = (filter: FundRecordFilter) =>
  recordPages({ queryKey: [LISTS, filter], idOf: fundRecordId, ...fundSource(filter) });

const sizeOf = ({ coinSymbol, changeAmount }: Pick<FundRecord, 'coinSymbol' | 'changeAmount'>) =>
  `${toDecimalOrZero(changeAmount)} ${coinSymbol}`;

/** How often each amount of a coin has come in over a network, ever. */
export const depositSizesQuery = queryOptions({
  queryKey: [LISTS, 'deposit sizes'],
  staleTime: 0,
  async queryFn({ signal }): Promise<ReadonlyMap<string, number>> {
    const ever = { start: new Date(0), end: endOfDay(serverDate()) };
    const source = fundSource({ kind: 'externalDeposit', coin: '', ...ever });
    const sizes = new Map<string, number>();
    for await (const deposit of everyRecord(source, { size: MANY, signal })) {
      const size = sizeOf(deposit);
      if (deposit.status === 'completed') sizes.set(size, (sizes.get(size) ?? 0) + 1);
    }
    return sizes;
  },
});

/** Whether a deposit as large as this one has been counted. */
export const isKnownSize = (deposit: FundRecord, sizes: ReadonlyMap<string, number>) =>
  sizes.has(sizeOf(deposit));

/** Whether no other deposit of the coin is as large: only then can the exchange tell which is meant. */
export const isOnlyOne = (deposit: FundRecord, sizes: ReadonlyMap<string, number> | undefined) =>
  sizes?.get(sizeOf(deposit)) === 1;

/** For `invalidateQueries`, after what has changed one of the records. */
export const fundRecordLists = { queryKey: [LISTS] };
