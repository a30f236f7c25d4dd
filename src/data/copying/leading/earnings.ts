import { queryOptions } from '@tanstack/react-query';
import {
  amountText,
  decimalOrNull,
  decimalOrZero,
  integerOrZero,
  keyInList,
  lenientDictionary,
  optionalRecord,
  record,
  textOrEmpty,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import { askAll, copyingKey, copyingList } from '../recordPages';

const readFields = record({
  uid: textOrEmpty,
  nickName: textOrEmpty,
  avatar: textOrEmpty,
  followDays: integerOrZero,
  profitAmount: decimalOrZero,
});

/** What one follower brings his lead trader, in USDT. */
const readProfitShare = (sent: unknown, place: number) => {
  const { uid, ...share } = readFields(sent);
  return { ...share, id: keyInList(uid, place) };
};

export type FollowerShare = ReturnType<typeof readProfitShare>;

const shares = { method: 'POST', size: 20, read: readProfitShare } as const;

export const PENDING_SHARES = '/follow/leader/profit/share/pending';

/** Not paid yet, follower by follower. */
export const pendingShares = copyingList({
  ...shares,
  path: PENDING_SHARES,
  idOf: ({ id }) => id,
});

const readTotal = optionalRecord({ data: amountText });

export const pendingTotal = queryOptions({
  queryKey: [copyingKey, 'pendingTotal'],
  staleTime: 0,
  queryFn: async ({ signal }) => {
    const asked = { read: readTotal, signal };
    return dataOrThrow(await post('/follow/leader/profit/share/pendingTotalAmount', asked)).data;
  },
});

const readMonth = optionalRecord({
  totalProfit: decimalOrZero,
  /** By the day, "2026-05-20" of UTC. */
  data: lenientDictionary(decimalOrNull),
});

/** What was paid in a month, "2026-05", day by day. */
export const sharesOfMonth = (month: string) =>
  queryOptions({
    queryKey: [copyingKey, 'sharesOfMonth', month],
    staleTime: 0,
    queryFn: async ({ signal }) => {
      const [year, number] = month.split('-').map(Number);
      const asked = { body: { year, month: number }, read: readMonth, signal };
      return dataOrThrow(await post('/follow/leader/profit/share/history', asked));
    },
  });

/** What was paid on a day, "2026-05-20", by all followers. */
export const sharesOfDay = (date: string) =>
  queryOptions({
    queryKey: [copyingKey, 'sharesOfDay', date],
    staleTime: 0,
    queryFn: ({ signal }) =>
      askAll(
        { ...shares, path: '/follow/leader/profit/share/history-one-day', params: { date } },
        signal,
      ),
  });
