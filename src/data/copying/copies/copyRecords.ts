import { queryOptions } from '@tanstack/react-query';
import {
  decimalOrNull,
  integer,
  integerOrNull,
  optional,
  record,
  textForm,
  textOrEmpty,
  textOrNull,
} from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';
import { askAll, copyingKey, copyingList } from '../recordPages';

const amounts = {
  realizedPnl: decimalOrNull,
  unrealizedPnl: decimalOrNull,
  totalPnl: decimalOrNull,
  netPnl: decimalOrNull,
};

/** One copy, running or ended, under the exchange's own names; amounts in USDT. */
const readCopySummary = record({
  leaderUid: textForm,
  leaderNickName: textOrEmpty,
  leaderAvatar: textOrEmpty,
  followDays: integerOrNull,
  ...amounts,
  /** The lead trader's part, paid and pending. */
  profitShareAmount: decimalOrNull,
});

export type CopySummary = ReturnType<typeof readCopySummary>;

export const CURRENT_COPIES = '/follow/follower/contract/current/list';

const current = {
  path: CURRENT_COPIES,
  method: 'GET',
  read: readCopySummary,
} as const;

/** There is one of each lead trader. */
export const currentCopies = copyingList({ ...current, idOf: ({ leaderUid }) => leaderUid });

/** Of one lead trader there can be several. */
export const historyCopies = copyingList({
  path: '/follow/follower/contract/history/list',
  method: 'GET',
  read: readCopySummary,
  idOf: (copy) => Object.values(copy).join(' '),
});

export const askCurrentCopies = () => askAll({ ...current, size: 100 });

/** What copying has brought: one lead trader's copies, or all of them. */
const readCopyResult = record(amounts);

export type CopyResult = ReturnType<typeof readCopyResult>;

export const copyResult = (leaderUid?: string) =>
  queryOptions({
    queryKey: [copyingKey, 'result', leaderUid],
    staleTime: 0,
    queryFn: async ({ signal }) => {
      const query = leaderUid === undefined ? {} : { leaderUid };
      return dataOrThrow(
        await get('/follow/follower/brief', { query, read: readCopyResult, signal }),
      );
    },
  });

const readCapitalFlow = record({
  timestamp: integer,
  contract: textOrNull,
  /** The kind of movement. */
  senceType: optional(integer),
  /** Its name in the exchange's words. */
  sence: textOrEmpty,
  changeAmount: decimalOrNull,
  balance: decimalOrNull,
});

export type CapitalFlowEntry = ReturnType<typeof readCapitalFlow>;

export const capitalFlowOf = (leaderUid: string, size = 10) =>
  ({
    path: '/follow/follower/contract/capital/flow',
    method: 'GET',
    params: { leaderUid },
    size,
    read: readCapitalFlow,
  }) as const;

/** Money that came to a copy or left it; the latest first. */
export const capitalFlow = (leaderUid: string) =>
  copyingList({
    ...capitalFlowOf(leaderUid),
    idOf: (entry) => Object.values(entry).join(' '),
  });
