import { queryOptions } from '@tanstack/react-query';
import {
  decimalOrNull,
  decimalZeroIfMissing,
  integerZeroIfMissing,
  keyInList,
  lenientDictionary,
  optionalRecord,
  record,
  strictDecimalOrZero,
  textOrEmpty,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import { copyingListQuery, copyingQueryKey, fetchAllRecords } from '../recordPages';

const readFields = record({
  uid: textOrEmpty,
  nickName: textOrEmpty,
  avatar: textOrEmpty,
  followDays: integerZeroIfMissing,
  profitAmount: decimalZeroIfMissing,
});

/** Reads how much one follower pays the lead trader, in USDT. */
const readProfitShare = (value: unknown, placeInList: number) => {
  const { uid, ...share } = readFields(value);
  return { ...share, id: keyInList(uid, placeInList) };
};

export type FollowerShare = ReturnType<typeof readProfitShare>;

const sharesSource = { method: 'POST', size: 20, read: readProfitShare } as const;

export const PENDING_SHARES_PATH = '/follow/leader/profit/share/pending';

/** Profit shares that aren't paid yet, by follower. */
export const pendingSharesQuery = copyingListQuery({
  ...sharesSource,
  path: PENDING_SHARES_PATH,
  idOf: ({ id }) => id,
});

const readTotal = optionalRecord({ data: strictDecimalOrZero });

export const pendingTotalQuery = queryOptions({
  queryKey: [copyingQueryKey, 'pendingTotal'],
  staleTime: 0,
  queryFn: async ({ signal }) => {
    const request = { read: readTotal, signal };
    return dataOrThrow(await post('/follow/leader/profit/share/pendingTotalAmount', request)).data;
  },
});

const readMonth = optionalRecord({
  totalProfit: decimalZeroIfMissing,
  /** By day in UTC, such as "2026-05-20". */
  data: lenientDictionary(decimalOrNull),
});

/** Profit shares that were paid in a month such as "2026-05", by day. */
export const sharesOfMonthQuery = (month: string) =>
  queryOptions({
    queryKey: [copyingQueryKey, 'sharesOfMonth', month],
    staleTime: 0,
    queryFn: async ({ signal }) => {
      const [year, monthNumber] = month.split('-').map(Number);
      const request = { body: { year, month: monthNumber }, read: readMonth, signal };
      return dataOrThrow(await post('/follow/leader/profit/share/history', request));
    },
  });

/** Profit shares that were paid on a day such as "2026-05-20", by follower. */
export const sharesOfDayQuery = (date: string) =>
  queryOptions({
    queryKey: [copyingQueryKey, 'sharesOfDay', date],
    staleTime: 0,
    queryFn: ({ signal }) =>
      fetchAllRecords(
        { ...sharesSource, path: '/follow/leader/profit/share/history-one-day', params: { date } },
        signal,
      ),
  });
