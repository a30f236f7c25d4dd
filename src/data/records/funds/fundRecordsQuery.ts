import { queryOptions } from '@tanstack/react-query';
import { everyRecord, fetchRecords, pagedRecordsQuery, type RecordSource } from '@/data/paging';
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

/** Returns the default filter: all records of the last month. */
export const defaultFundFilter = (): FundRecordFilter => ({
  kind: 'all',
  coin: '',
  ...lastMonths(1, serverDate()),
});

/**
 * Returns the UTC day, by which the exchange filters. The UTC days from start to end cover all of
 * the user's local days.
 */
const dayOf = (time: Date) => time.toISOString().slice(0, 'yyyy-MM-dd'.length);

/**
 * Returns a filter for the user's exact time range, because the requested UTC days contain more
 * records. Records without a readable time stay.
 */
export const isWithin =
  ({ start, end }: DateRange) =>
  ({ changeTimestamp: time }: Pick<FundRecord, 'changeTimestamp'>) =>
    !isInMilliseconds(time) || (time >= start.getTime() && time <= end.getTime());

const fundSource = (filter: FundRecordFilter): RecordSource<FundRecord> => ({
  path: '/spot/api/user/assets/spot/getRecordList',
  request: ({ page, size }) => ({
    body: {
      pageNum: page,
      pageSize: size,
      coinSymbol: filter.coin,
      recordType: recordTypeOf(filter.kind),
      startTime: dayOf(filter.start),
      endTime: dayOf(filter.end),
    },
  }),
  listField: 'records',
  countField: 'total',
  read: readFundRecord,
  arrange: (records) => records.filter(isWithin(filter)),
  size: 10,
});

const MAX_RECORDS = 100;

/** Loads up to 100 records, the latest first, to look for a certain one. */
export const fetchFundRecords = async (filter: FundRecordFilter) =>
  (await fetchRecords(fundSource(filter), { size: MAX_RECORDS })).items;

const QUERY_KEY = 'fundRecords';

/** For `usePagedList`. */
export const fundRecordsQuery = (filter: FundRecordFilter) =>
  pagedRecordsQuery({ queryKey: [QUERY_KEY, filter], idOf: fundRecordId, ...fundSource(filter) });

const amountKeyOf = ({
  coinSymbol,
  changeAmount,
}: Pick<FundRecord, 'coinSymbol' | 'changeAmount'>) =>
  `${toDecimalOrZero(changeAmount)} ${coinSymbol}`;

/** Counts all completed on-chain deposits since the account was opened, by amount and coin. */
export const depositCountsQuery = queryOptions({
  queryKey: [QUERY_KEY, 'deposit sizes'],
  staleTime: 0,
  async queryFn({ signal }): Promise<ReadonlyMap<string, number>> {
    const allTime = { start: new Date(0), end: endOfDay(serverDate()) };
    const source = fundSource({ kind: 'externalDeposit', coin: '', ...allTime });
    const counts = new Map<string, number>();
    for await (const deposit of everyRecord(source, { size: MAX_RECORDS, signal })) {
      const amountKey = amountKeyOf(deposit);
      if (deposit.status === 'completed') counts.set(amountKey, (counts.get(amountKey) ?? 0) + 1);
    }
    return counts;
  },
});

/**
 * Returns whether `counts` contains a deposit with this amount and coin. If not, `counts` is
 * outdated.
 */
export const isDepositCounted = (deposit: FundRecord, counts: ReadonlyMap<string, number>) =>
  counts.has(amountKeyOf(deposit));

/**
 * Returns whether no other deposit has the same amount and coin. Only then can the exchange
 * identify the deposit.
 */
export const isUniqueDeposit = (
  deposit: FundRecord,
  counts: ReadonlyMap<string, number> | undefined,
) => counts?.get(amountKeyOf(deposit)) === 1;

/** For `invalidateQueries`, after a record has changed. */
export const fundRecordQueryFilters = { queryKey: [QUERY_KEY] };
