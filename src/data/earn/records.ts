import { pagedQuery, readPage } from '@/data/paging';
import { type DateRange, parseDateTime } from '@/lib/dates';
import {
  anything,
  decimalText,
  flag,
  integer,
  list,
  oneOf,
  optional,
  orElse,
  record,
  textForm,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import { momentOrNull, readType } from './EarnProduct';
import { EARN } from './queries';

/** What can happen to a position: its code, and the key of its name. */
const KINDS = {
  all: ['ALL', 'assets_transferAll'],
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

const note = optional(textForm, '');

const readRecord = record({
  id: note,
  positionId: note,
  /** In the exchange's own form; the device reads it as a local time where it names no zone. */
  createTime: note,
  coin: note,
  amount: decimalText,
  /** Whether it has come into the account. */
  income: optional(flag, false),
  status: orElse(oneOf('PENDING', 'SUCCESS', 'FAILED'), null),
  transactionTypeDesc: note,
  productType: readType,
  productName: note,
  remark: note,
});

export type EarnRecord = ReturnType<typeof readRecord>;

const readInterest = record({ settlementTime: momentOrNull, amount: decimalText, coin: note });

export type EarnInterest = ReturnType<typeof readInterest>;

const readAnswer = record({
  records: optional(list(anything), []),
  total: optional(integer, 0),
});

export interface EarnRecordFilter extends DateRange {
  readonly kind: EarnRecordKind;
  /** Empty for all coins. */
  readonly coin?: string;
  /** Only what has happened to this one. */
  readonly positionId?: string;
}

const SIZE = 10;

interface PageRequest {
  readonly page: number;
  readonly size?: number;
  readonly signal?: AbortSignal;
}

async function fetchPage(path: string, body: object, { page, size = SIZE, signal }: PageRequest) {
  const answer = await post(`/api/earn/position/${path}`, {
    body: { ...body, current: page, size },
    read: readAnswer,
    ...(signal && { signal }),
  });
  return { ...dataOrThrow(answer), page, size };
}

const timeOf = ({ start, end }: DateRange) => ({
  startTime: start.toISOString(),
  endTime: end.toISOString(),
});

export async function fetchEarnRecords(filter: EarnRecordFilter, request: PageRequest) {
  const { kind, coin, positionId } = filter;
  const body = {
    ...(positionId && { positionId }),
    type: KINDS[kind][0],
    ...timeOf(filter),
    ...(coin && { symbol: coin }),
  };
  const path = positionId ? 'transaction-history' : 'user-transaction-history';
  const { records, ...place } = await fetchPage(path, body, request);
  return readPage(records, readRecord, place);
}

/** For `usePagedList`, the latest first. */
export const earnRecordList = (filter: EarnRecordFilter) =>
  pagedQuery({
    queryKey: [EARN, 'records', filter],
    firstPage: 1,
    idOf: ({ id }: EarnRecord) => id,
    staleTime: 0,
    load: (page, signal) => fetchEarnRecords(filter, { page, signal }),
  });

/** What a position has been paid. */
export const earnInterestList = (positionId: string, range: DateRange) =>
  pagedQuery({
    queryKey: [EARN, 'interest', positionId, range],
    firstPage: 1,
    idOf: ({ settlementTime, amount }: EarnInterest) => `${settlementTime} ${amount}`,
    staleTime: 0,
    async load(page, signal) {
      const body = { positionId, ...timeOf(range) };
      const { records, ...place } = await fetchPage('interest-settlement', body, { page, signal });
      return readPage(records, readInterest, place);
    },
  });

export const earnRecordTime = ({ createTime }: EarnRecord) => parseDateTime(createTime);
