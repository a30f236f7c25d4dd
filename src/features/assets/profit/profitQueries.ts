import { queryOptions } from '@tanstack/react-query';
import {
  decimalOrNull,
  decimalOrZero,
  integerOrNull,
  integerOrZero,
  lenientList,
  type Reader,
  rateOrZero,
  record,
  strictDecimalOrZero,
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
      /** `allBalance` and `allUsdtValuatin` can be null, as for the sum of all smaller coins. */
      allBalance: decimalOrNull,
      allUsdtValuatin: decimalOrNull,
    }),
  ),
});

/** Value and profit of an account, in USDT. Rates are in percent. */
export type ProfitStats = ReturnType<typeof readStats>;
export type CoinShare = ProfitStats['assetsDistribute'][number];

const readDays = lenientList(
  record({
    /** Such as "2026-05-20". The exchange may add a time of day, which has no meaning. */
    day: (value) => textOrEmpty(value).slice(0, 'yyyy-MM-dd'.length),
    dayProfitLoss: strictDecimalOrZero,
    cumulativeProfitRate: rateOrZero,
    totalBtcUpDownRate: rateOrZero,
    /** Null if unknown. The chart of the account's value leaves out such a day. */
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

export interface ProfitChartData {
  readonly days: readonly ProfitDay[];
  /** Only for futures. */
  readonly summary: Summary | null;
}

const readSpotChart: Reader<ProfitChartData> = (value) => ({
  days: readDays(value),
  summary: null,
});
const readFuturesChart: Reader<ProfitChartData> = (value) => {
  const { dailyData, ...summary } = readFuturesDays(value);
  return { days: dailyData, summary };
};

const readMonth = record({
  monthProfitLoss: decimalOrZero,
  dataList: lenientList(
    record({
      dayStr: textOrEmpty,
      day: integerOrNull,
      dayProfitLoss: strictDecimalOrZero,
    }),
  ),
});

interface ProfitMonth {
  readonly total: string | null;
  /** Profit by day, such as "2026-05-20". */
  readonly days: ReadonlyMap<string, string>;
}

const DAY_NAME = /^\d{4}-\d\d-\d\d$/;

/** Returns the day as "2026-05-20". Uses the time only if the name doesn't have this format. */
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

/** Endpoints for the spot account report success by the flag `succ`, whatever the code is. */
const byItsFlag = <T>(answer: ApiResult<T>): ApiResult<T> => {
  if (answer.succ) return { ...answer, code: '0' };
  return responseIsSuccess(answer) ? { ...answer, code: '1' } : answer;
};

/** The two accounts have different endpoints and methods. */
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

/**
 * Returns the stale time of a month such as "2026-05". Data that was loaded after the end of the
 * month never changes.
 */
export const monthStaleTime = (name: string) => {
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
  /** Includes both days. */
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
  /** `month` has the format "2026-05". */
  month: (account: ProfitAccount, month: string) =>
    queryOptions({
      queryKey: [PROFIT, account, 'month', month],
      staleTime: monthStaleTime(month),
      queryFn: ({ signal }) =>
        askForProfit(account, 'monthly/calendar', { month }, readProfitMonth, signal),
    }),
} as const;

/** For `invalidateQueries`: everything except past months, which never change. */
export const changingProfitQueryFilters = { queryKey: [PROFIT], stale: true };
