import { fetchRecords, pagedRecordsQuery, type RecordSource } from '@/data/paging';
import { type DateRange, parseDateTime } from '@/lib/dates';
import {
  decimalZeroIfMissing,
  flagOrFalse,
  idOrEmpty,
  keyInList,
  oneOf,
  orElse,
  record,
  textOrEmpty,
} from '@/lib/read';
import { dateTimeOrNull, readProductType } from './EarnProduct';
import { EARN_QUERY_KEY } from './queries';

/** Types of records: the exchange's code, and the text key for the name. */
const KINDS = {
  all: ['ALL', 'assets_all'],
  subscribe: ['SUBSCRIBE', 'assets_transactionTypeSubscribe'],
  principalAndInterestRepay: [
    'PRINCIPAL_AND_INTEREST_REPAY',
    'assets_transactionTypePrincipalAndInterestRepay',
  ],
  principalRepay: ['PRINCIPAL_REPAY', 'assets_transactionTypePrincipalRepay'],
  interestRepay: ['INTEREST_REPAY', 'assets_transactionTypeInterestRepay'],
} as const;

export type EarnRecordKind = keyof typeof KINDS;
export const EARN_RECORD_KINDS = Object.keys(KINDS) as readonly EarnRecordKind[];
export const earnRecordLabel = (kind: EarnRecordKind): string => KINDS[kind][1];

const readFields = record({
  id: idOrEmpty,
  positionId: textOrEmpty,
  /** In the exchange's format. Without a time zone, it is read as local time. */
  createTime: textOrEmpty,
  coin: textOrEmpty,
  amount: decimalZeroIfMissing,
  /** Whether the amount was paid into the account. */
  income: flagOrFalse,
  status: orElse(oneOf('PENDING', 'SUCCESS', 'FAILED'), null),
  transactionTypeDesc: textOrEmpty,
  productType: readProductType,
  productName: textOrEmpty,
  remark: textOrEmpty,
});

export type EarnRecord = ReturnType<typeof readFields>;

/**
 * Reads a record. If the exchange sends no ID, `id` is made from the record's place in the list,
 * counted from the oldest one.
 */
function readEarnRecord(value: unknown, placeInList: number): EarnRecord {
  const fields = readFields(value);
  return { ...fields, id: keyInList(fields.id, placeInList) };
}

const readInterest = record({
  settlementTime: dateTimeOrNull,
  amount: decimalZeroIfMissing,
  coin: textOrEmpty,
});

export interface EarnRecordFilter extends DateRange {
  readonly kind: EarnRecordKind;
  /** Empty for all coins. */
  readonly coin?: string;
  /** Returns only records of this position. */
  readonly positionId?: string;
}

const recordSource = <Item>(
  path: string,
  filters: object,
  { start, end }: DateRange,
  read: RecordSource<Item>['read'],
): RecordSource<Item> => ({
  path: `/api/earn/position/${path}`,
  request: ({ page, size }) => ({
    body: {
      ...filters,
      startTime: start.toISOString(),
      endTime: end.toISOString(),
      current: page,
      size,
    },
  }),
  listField: 'records',
  countField: 'total',
  read,
  size: 10,
});

function sourceOf({ kind, coin, positionId, ...range }: EarnRecordFilter) {
  const path = positionId ? 'transaction-history' : 'user-transaction-history';
  const filters = {
    ...(positionId && { positionId }),
    type: KINDS[kind][0],
    ...(coin && { symbol: coin }),
  };
  return recordSource(path, filters, range, readEarnRecord);
}

/** Returns a single page, for look-ups. */
export const fetchEarnRecords = (
  filter: EarnRecordFilter,
  pageRequest?: { readonly page?: number; readonly size?: number },
) => fetchRecords(sourceOf(filter), pageRequest);

/** Pages of records, latest first, for `usePagedList`. */
export const earnRecordsQuery = (filter: EarnRecordFilter) =>
  pagedRecordsQuery({
    queryKey: [EARN_QUERY_KEY, 'records', filter],
    idOf: ({ id }) => id,
    ...sourceOf(filter),
  });

/** Interest that was paid for a position. */
export const earnInterestQuery = (positionId: string, range: DateRange) =>
  pagedRecordsQuery({
    queryKey: [EARN_QUERY_KEY, 'interest', positionId, range],
    ...recordSource('interest-settlement', { positionId }, range, readInterest),
  });

export const earnRecordTime = ({ createTime }: EarnRecord) => parseDateTime(createTime);
