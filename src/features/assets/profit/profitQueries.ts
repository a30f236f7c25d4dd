import { queryOptions } from '@tanstack/react-query';
import {
  amountText,
  decimalOrNull,
  decimalOrZero,
  integerOrNull,
  integerOrZero,
  lenientList,
  type Reader,
  rateOrZero,
  record,
  textOrEmpty,
} from '@/lib/read';
import { type ApiResult, dataOrThrow, get, post, responseIsSuccess } from '@/net/http';

const readStats = record({
  usdtTotalBalance: decimalOrZero,
  btcTotalBalance: decimalOrZero,
  todayProfitLoss: decimalOrZero,
  todayProfitLossRate: rateOrZero,
  sevenDayProfitLoss: decimalOrZero,
  sevenDayProfitRate: rateOrZero,
  thirtyDayProfitLoss: decimalOrZero,
  thirtyDayProfitRate: rateOrZero,
  assetsDistribute: lenientList(
    record({
      coinName: textOrEmpty,
      /** In percent. */
      proportion: rateOrZero,
      /** Null for what has neither, such as all the small ones together. */
      allBalance: decimalOrNull,
      allUsdtValuatin: decimalOrNull,
    }),
  ),
});

/** What an account is worth and has earned, in USDT, with rates in percent. */
export type ProfitStats = ReturnType<typeof readStats>;
export type CoinShare = ProfitStats['assetsDistribute'][number];

const readDays = lenientList(
  record({
    /** "2026-05-20": its time of day, if any, says nothing. */
    day: (value) => textOrEmpty(value).slice(0, 'yyyy-MM-dd'.length),
    dayProfitLoss: amountText,
    cumulativeProfitRate: rateOrZero,
    totalBtcUpDownRate: rateOrZero,
    /** Null while nobody knows: the day has no place in a chart of it. */
    totalValuation: decimalOrNull,
  }),
);

export type ProfitDay = ReturnType<typeof readDays>[number];

const readFuturesDays = record({
  totalProfit: decimalOrZero,
  totalLoss: decimalOrZero,
  netProfitLoss: decimalOrZero,
  profitDays: integerOrZero,
  lossDays: integerOrZero,
  winRate: rateOrZero,
  lossRate: rateOrZero,
  dailyData: readDays,
});

type Summary = Omit<ReturnType<typeof readFuturesDays>, 'dailyData'>;

export interface ProfitChart {
  readonly days: readonly ProfitDay[];
  /** Of futures only. */
  readonly summary: Summary | null;
}

const readSpotChart: Reader<ProfitChart> = (value) => ({ days: readDays(value), summary: null });
const readFuturesChart: Reader<ProfitChart> = (value) => {
  const { dailyData, ...summary } = readFuturesDays(value);
  return { days: dailyData, summary };
};

const readMonth = record({
  monthProfitLoss: decimalOrZero,
  dataList: lenientList(
    record({
      dayStr: textOrEmpty,
      day: integerOrNull,
      dayProfitLoss: amountText,
    }),
  ),
});

interface ProfitMonth {
  readonly total: string | null;
  /** By day: "2026-05-20". */
  readonly days: ReadonlyMap<string, string>;
}

const DAY_NAME = /^\d{4}-\d\d-\d\d$/;

/** The name tells which day it is, the time only where there is none. */
const dayNamed = (name: string, time: number | null) =>
  DAY_NAME.test(name) || time === null ? name : new Date(time).toISOString().slice(0, 10);

const readProfitMonth: Reader<ProfitMonth> = (value) => {
  const { monthProfitLoss, dataList } = readMonth(value);
  return {
    total: dataList.length > 0 ? monthProfitLoss : null,
    days: new Map(
      dataList.map(({ dayStr, day, dayProfitLoss }) => [dayNamed(dayStr, day), dayProfitLoss]),
    ),
  };
};

export type ProfitAccount = 'spot' | 'futures';

/** For the spot account the flag says whether there is an answer, whatever the code is. */
const byItsFlag = <T>(answer: ApiResult<T>): ApiResult<T> => {
  if (answer.succ) return { ...answer, code: '0' };
  return responseIsSuccess(answer) ? { ...answer, code: '1' } : answer;
};

/** The two accounts ask in ways of their own. */
function askForProfit<T>(
  account: ProfitAccount,
  what: string,
  fields: Readonly<Record<string, string>>,
  read: Reader<T>,
  signal: AbortSignal,
): Promise<T> {
  const answer =
    account === 'futures'
      ? post(`/futures/api/profit-loss/${what}`, { body: fields, read, signal })
      : get(`/spot/api/profit-loss/spot/${what}`, { query: fields, read, signal }).then(byItsFlag);
  return answer.then(dataOrThrow<T>);
}

const PROFIT = 'accountProfit';

/** What was loaded after the end of a month stays as it is: "2026-05" ends when June begins. */
export const untilItsEnd = (name: string) => {
  const [year = 0, month = 0] = name.split('-').map(Number);
  return ({ state }: { readonly state: { readonly dataUpdatedAt: number } }) =>
    state.dataUpdatedAt >= Date.UTC(year, month) ? Number.POSITIVE_INFINITY : 0;
};

export const profitQueries = {
  stats: (account: ProfitAccount) =>
    queryOptions({
      queryKey: [PROFIT, account, 'stats'],
      staleTime: 0,
      queryFn: ({ signal }) => askForProfit(account, 'stats', {}, readStats, signal),
    }),
  /** Both days are part of it. */
  chart: (account: ProfitAccount, startDate: string, endDate: string) =>
    queryOptions({
      queryKey: [PROFIT, account, 'chart', startDate, endDate],
      staleTime: 0,
      queryFn: ({ signal }) =>
        askForProfit(
          account,
          'analysis/chart',
          { startDate, endDate },
          account === 'spot' ? readSpotChart : readFuturesChart,
          signal,
        ),
    }),
  /** "2026-05" */
  month: (account: ProfitAccount, month: string) =>
    queryOptions({
      queryKey: [PROFIT, account, 'month', month],
      staleTime: untilItsEnd(month),
      queryFn: ({ signal }) =>
        askForProfit(account, 'monthly/calendar', { month }, readProfitMonth, signal),
    }),
} as const;

/** For `invalidateQueries`: all but the months that stay as they are. */
export const presentProfits = { queryKey: [PROFIT], stale: true };
