import { queryOptions } from '@tanstack/react-query';
import { Decimal, toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import {
  decimalOrNull,
  integerOrNull,
  integerOrZero,
  optionalRecord,
  record,
  textOrEmpty,
  textOrNull,
} from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';
import { askAll, askFor, copyingKey, copyingList } from '../recordPages';

const amounts = {
  realizedPnl: decimalOrNull,
  unrealizedPnl: decimalOrNull,
  totalPnl: decimalOrNull,
  netPnl: decimalOrNull,
};

const readCopySummary = record({
  leaderUid: textOrEmpty,
  leaderNickName: textOrEmpty,
  leaderAvatar: textOrEmpty,
  followDays: integerOrZero,
  ...amounts,
  /** The lead trader's part, paid and pending. */
  profitShareAmount: decimalOrNull,
});

/** One copy, running or ended, under the exchange's own names; amounts in USDT. */
export type CopySummary = ReturnType<typeof readCopySummary>;

export const CURRENT_COPIES = '/follow/follower/contract/current/list';
export const ENDED_COPIES = '/follow/follower/contract/history/list';

const current = {
  path: CURRENT_COPIES,
  method: 'GET',
  read: readCopySummary,
} as const;

/** There is one of each lead trader. */
export const currentCopies = copyingList({ ...current, idOf: ({ leaderUid }) => leaderUid });

const ended = {
  path: ENDED_COPIES,
  method: 'GET',
  read: readCopySummary,
} as const;

/** Of one lead trader there can be several. */
export const historyCopies = copyingList(ended);

export const isCopied = async (leaderUid: string, signal?: AbortSignal): Promise<boolean> =>
  (await askAll({ ...current, size: 100 }, signal)).some((copy) => copy.leaderUid === leaderUid);

/** What copying has brought: one lead trader's copies, or all of them; nothing to whoever copies nobody. */
const readCopyResult = optionalRecord(amounts);

export type CopyResult = ReturnType<typeof readCopyResult>;

const resultQuery = (
  of: readonly (string | undefined)[],
  ask: (signal: AbortSignal) => Promise<CopyResult>,
) =>
  queryOptions({
    queryKey: [copyingKey, 'result', ...of],
    staleTime: 0,
    queryFn: ({ signal }) => ask(signal),
  });

export type CopyResultQuery = ReturnType<typeof resultQuery>;

export const copyResult = (leaderUid?: string) =>
  resultQuery([leaderUid], async (signal) => {
    const query = leaderUid === undefined ? {} : { leaderUid };
    return dataOrThrow(
      await get('/follow/follower/brief', { query, read: readCopyResult, signal }),
    );
  });

/** Exchanges leave out what is 0. */
const sumIn = (copies: readonly CopySummary[], name: keyof CopyResult) =>
  copies.reduce((sum, copy) => sum.plus(toDecimalOrZero(copy[name])), new Decimal(0)).toString();

/** The same of those that have ended: the lead trader may be copied anew. */
export const endedResult = (leaderUid: string) =>
  resultQuery([leaderUid, 'ended'], async (signal) => {
    const all = await askAll({ ...ended, size: 100 }, signal);
    const copies = all.filter((copy) => copy.leaderUid === leaderUid);
    return {
      realizedPnl: sumIn(copies, 'realizedPnl'),
      unrealizedPnl: sumIn(copies, 'unrealizedPnl'),
      totalPnl: sumIn(copies, 'totalPnl'),
      netPnl: sumIn(copies, 'netPnl'),
    };
  });

const readCapitalFlow = record({
  timestamp: integerOrNull,
  contract: textOrNull,
  /** The kind of movement. */
  senceType: integerOrNull,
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

const PUT_IN = 1;

/**
 * When the present copy of a lead trader began, in milliseconds; null where none runs. Its records stand
 * in one list with those of the copies that have ended before.
 */
export const presentCopyBegan = (leaderUid: string) =>
  queryOptions({
    queryKey: [copyingKey, 'began', leaderUid],
    staleTime: 0,
    queryFn: async ({ signal }) => {
      if (!(await isCopied(leaderUid, signal))) return null;
      // A copy begins with what is put into an empty account.
      const begins = ({ senceType, changeAmount, balance }: CapitalFlowEntry) =>
        senceType === PUT_IN && changeAmount !== null && tryParseDecimal(balance)?.eq(changeAmount);
      const beginning = await askFor(capitalFlowOf(leaderUid, 100), (one) => !!begins(one), signal);
      return beginning?.timestamp ?? null;
    },
  });

/** Money that came to a copy or left it; the latest first. */
export const capitalFlow = (leaderUid: string, before: number | null = null) =>
  copyingList({
    ...capitalFlowOf(leaderUid),
    before,
    timeOf: ({ timestamp }) => timestamp,
  });
