import { queryOptions } from '@tanstack/react-query';
import { Decimal, toDecimalOrZero, tryParseDecimal } from '@/lib/decimal';
import {
  decimalOrNull,
  integerOrNull,
  integerZeroIfMissing,
  optionalRecord,
  record,
  textOrEmpty,
  textOrNull,
} from '@/lib/read';
import { dataOrThrow, get } from '@/net/http';
import {
  copyingListQuery,
  copyingQueryKey,
  fetchAllRecords,
  fetchMatchingRecord,
} from '../recordPages';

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
  followDays: integerZeroIfMissing,
  ...amounts,
  /** The lead trader's share of the profit, paid and pending. */
  profitShareAmount: decimalOrNull,
});

/** One copy, running or ended, with the exchange's field names. Amounts are in USDT. */
export type CopySummary = ReturnType<typeof readCopySummary>;

export const CURRENT_COPIES_PATH = '/follow/follower/contract/current/list';
export const ENDED_COPIES_PATH = '/follow/follower/contract/history/list';

const currentSource = {
  path: CURRENT_COPIES_PATH,
  method: 'GET',
  read: readCopySummary,
} as const;

/** There is at most one running copy per lead trader, so their UID identifies it. */
export const currentCopiesQuery = copyingListQuery({
  ...currentSource,
  idOf: ({ leaderUid }) => leaderUid,
});

const endedSource = {
  path: ENDED_COPIES_PATH,
  method: 'GET',
  read: readCopySummary,
} as const;

/** There can be several copies of the same lead trader. */
export const endedCopiesQuery = copyingListQuery(endedSource);

export const isCopyingLeader = async (leaderUid: string, signal?: AbortSignal): Promise<boolean> =>
  (await fetchAllRecords({ ...currentSource, size: 100 }, signal)).some(
    (copy) => copy.leaderUid === leaderUid,
  );

/**
 * Result of copying one lead trader, or all of them. The amounts are null if the user copies
 * nobody.
 */
const readCopyResult = optionalRecord(amounts);

export type CopyResult = ReturnType<typeof readCopyResult>;

const resultQuery = (
  keyParts: readonly (string | undefined)[],
  fetchResult: (signal: AbortSignal) => Promise<CopyResult>,
) =>
  queryOptions({
    queryKey: [copyingQueryKey, 'result', ...keyParts],
    staleTime: 0,
    queryFn: ({ signal }) => fetchResult(signal),
  });

export type CopyResultQuery = ReturnType<typeof resultQuery>;

export const copyResultQuery = (leaderUid?: string) =>
  resultQuery([leaderUid], async (signal) => {
    const query = leaderUid === undefined ? {} : { leaderUid };
    return dataOrThrow(
      await get('/follow/follower/brief', { query, read: readCopyResult, signal }),
    );
  });

/** Adds up an amount of several copies. Some exchanges leave out amounts that are zero. */
const sumIn = (copies: readonly CopySummary[], name: keyof CopyResult) =>
  copies.reduce((sum, copy) => sum.plus(toDecimalOrZero(copy[name])), new Decimal(0)).toString();

/** Total result of the ended copies of a lead trader, without the running one. */
export const endedCopiesResultQuery = (leaderUid: string) =>
  resultQuery([leaderUid, 'ended'], async (signal) => {
    const all = await fetchAllRecords({ ...endedSource, size: 100 }, signal);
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
  /** Type of the movement, see `transactionTypeName`. */
  senceType: integerOrNull,
  /** The exchange's name for the type. */
  sence: textOrEmpty,
  changeAmount: decimalOrNull,
  balance: decimalOrNull,
});

export type CapitalFlowEntry = ReturnType<typeof readCapitalFlow>;

export const capitalFlowSource = (leaderUid: string) =>
  ({
    path: '/follow/follower/contract/capital/flow',
    method: 'GET',
    params: { leaderUid },
    read: readCapitalFlow,
  }) as const;

const MONEY_ADDED = 1;

/**
 * Start time of the running copy of a lead trader, in milliseconds; null if none is running. Needed
 * to separate its records from those of earlier copies, as they are in the same list.
 */
export const copyStartTimeQuery = (leaderUid: string) =>
  queryOptions({
    queryKey: [copyingQueryKey, 'began', leaderUid],
    staleTime: 0,
    queryFn: async ({ signal }) => {
      if (!(await isCopyingLeader(leaderUid, signal))) return null;
      // A copy starts with a payment into an empty account, after which the balance is equal to the
      // amount. If the user withdraws everything from a running copy and adds money again, the
      // records look the same, so the later payment counts as the start.
      const isCopyStart = ({ senceType, changeAmount, balance }: CapitalFlowEntry) =>
        senceType === MONEY_ADDED &&
        changeAmount !== null &&
        tryParseDecimal(balance)?.eq(changeAmount);
      const firstPayment = await fetchMatchingRecord(
        { ...capitalFlowSource(leaderUid), size: 100 },
        (entry) => !!isCopyStart(entry),
        signal,
      );
      return firstPayment?.timestamp ?? null;
    },
  });

/**
 * Changes to the balance of the user's copies of a lead trader, the latest first. With `before`,
 * only changes before this time, which belong to earlier copies.
 */
export const capitalFlowQuery = (leaderUid: string, before: number | null = null) =>
  copyingListQuery({
    ...capitalFlowSource(leaderUid),
    before,
    timeOf: ({ timestamp }) => timestamp,
  });
