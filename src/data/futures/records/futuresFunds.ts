import { fetchRecords, type RecordSource, recordPages } from '@/data/paging';
import { type DateRange, lastMonths } from '@/lib/dates';
import {
  decimalOrNull,
  integerOrNull,
  keyInList,
  ReadError,
  record,
  textOrEmpty,
  textOrNull,
} from '@/lib/read';
import { serverDate } from '@/net/http';

/** What can move the futures account: its code in requests, and the key of its name. */
const KINDS = {
  all: [null, 'assets_all'],
  into: [1, 'assets_rollIn'],
  out: [2, 'assets_rollOut'],
  costs: [5, 'assets_fundingFee'],
  openingFee: [6, 'assets_openPositionFee'],
  closeFee: [7, 'assets_closePositionFee'],
  closeProfitAndLoss: [13, 'assets_closePnl'],
} as const;

export type FuturesFundKind = keyof typeof KINDS;
export const FUTURES_FUND_KINDS = Object.keys(KINDS) as readonly FuturesFundKind[];
export const futuresFundLabel = (kind: FuturesFundKind): string => KINDS[kind][1];

const readFields = record({
  id: textOrNull,
  /** With a minus sign when it has left the account. */
  amount: decimalOrNull,
  timeMillis: integerOrNull,
  /** In the exchange's own words. */
  type: textOrEmpty,
  symbol: textOrEmpty,
  typeCode: integerOrNull,
});

/** A change of the futures account. */
export interface FuturesFund extends ReturnType<typeof readFields> {
  readonly id: string;
}

/** Two can look alike, at the same moment: without an id each goes by its place. */
const readFund = (value: unknown, place: number): FuturesFund => {
  const fund = readFields(value);
  const { id, timeMillis, amount } = fund;
  if (timeMillis === null && amount === null) throw new ReadError('a change of the account', value);
  return { ...fund, id: keyInList(id, place) };
};

export interface FuturesFundFilter extends DateRange {
  readonly kind: FuturesFundKind;
  /** The margin coin; empty for all. */
  readonly coin: string;
}

/** Everything of the last two months. */
export const usualFuturesFundFilter = (): FuturesFundFilter => ({
  kind: 'all',
  coin: 'USDT',
  ...lastMonths(2, serverDate()),
});

/** Which movements are asked for; null and "" leave it open. */
export interface FuturesFundRequest {
  readonly code: number | null;
  readonly coin: string;
  readonly range: DateRange | null;
}

const requestOf = ({ kind, coin, ...range }: FuturesFundFilter): FuturesFundRequest => ({
  code: KINDS[kind][0],
  coin,
  range,
});

const fundSource = ({ code, coin, range }: FuturesFundRequest): RecordSource<FuturesFund> => ({
  path: '/futures/api/record/get_transaction_list_v2',
  ask: ({ page, size }) => ({
    body: {
      page,
      limit: size,
      ...(range && { beginTime: range.start.getTime(), endTime: range.end.getTime() }),
      ...(code !== null && { sceneCode: code }),
      ...(coin && { symbol: coin }),
    },
  }),
  list: 'transactions',
  count: 'count',
  countsPage: true,
  read: readFund,
});

/** What has moved the futures account, the latest first: for who looks for a record. */
export const fetchFuturesFunds = async (filter: FuturesFundFilter) =>
  (await fetchRecords(fundSource(requestOf(filter)))).items;

/** For `usePagedList`. */
export const futuresFundFlow = (request: FuturesFundRequest) =>
  recordPages({
    queryKey: ['futuresFunds', request],
    idOf: ({ id }) => id,
    ...fundSource(request),
  });

export const futuresFundList = (filter: FuturesFundFilter) => futuresFundFlow(requestOf(filter));
