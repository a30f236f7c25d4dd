import { queryOptions } from '@tanstack/react-query';
import {
  decimalOrNull,
  decimalZeroIfMissing,
  integerOrNull,
  integerZeroIfMissing,
  lenientList,
  type Reader,
  rateOrZero,
  record,
  strictDecimalOrZero,
  textOrEmpty,
} from '@/lib/read';
import { type ApiResult, dataOrThrow, get, post, responseIsSuccess } from '@/net/http';

const readStats = record({
  usdtTotalBalance: decimalZeroIfMissing,
  btcTotalBalance: decimalZeroIfMissing,
  todayProfitLoss: decimalZeroIfMissing,
  todayProfitLossRate: rateOrZero,
  sevenDayProfitLoss: decimalZeroIfMissing,
  sevenDayProfitRate: rateOrZero,
  thirtyDayProfitLoss: decimalZeroIfMissing,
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
  totalProfit: decimalZeroIfMissing,
  totalLoss: decimalZeroIfMissing,
  netProfitLoss: decimalZeroIfMissing,
  profitDays: integerZeroIfMissing,
  lossDays: integerZeroIfMissing,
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
  monthProfitLoss: decimalZeroIfMissing,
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
const toDayName = (name: string, time: number | null) =>
  DAY_NAME.test(name) || time === null ? name : new Date(time).toISOString().slice(0, 10);

const readProfitMonth: Reader<ProfitMonth> = (value) => {
  const { monthProfitLoss, dataList } = readMonth(value);
  return {
    total: dataList.length > 0 ? monthProfitLoss : null,
    days: new Map(
      dataList.map(({ dayStr, day, dayProfitLoss }) => [toDayName(dayStr, day), dayProfitLoss]),
    ),
  };
};

export type ProfitAccount = 'spot' | 'futures';

/** Endpoints for the spot account report success by the flag `succ`, whatever the code is. */
const applySuccFlag = <T>(response: ApiResult<T>): ApiResult<T> => {
  if (response.succ) return { ...response, code: '0' };
  return responseIsSuccess(response) ? { ...response, code: '1' } : response;
};

/** The two accounts have different endpoints and methods. */
function fetchProfit<T>(
  account: ProfitAccount,
  endpoint: string,
  parameters: Readonly<Record<string, string>>,
  read: Reader<T>,
  signal: AbortSignal,
): Promise<T> {
  const response =
    account === 'futures'
      ? post(`/futures/api/profit-loss/${endpoint}`, { body: parameters, read, signal })
      : get(`/spot/api/profit-loss/spot/${endpoint}`, { query: parameters, read, signal }).then(
          applySuccFlag,
        );
  return response.then(dataOrThrow<T>);
}

const PROFIT_KEY = 'accountProfit';

/**
 * Returns the stale time of a month such as "2026-05". Data that was loaded after the end of the
 * month never changes.
 */
export const monthStaleTime = (monthName: string) => {
  const [year = 0, month = 0] = monthName.split('-').map(Number);
  // `month` counts from 1, but `Date.UTC` from 0, so this is the start of the next month.
  return ({ state }: { readonly state: { readonly dataUpdatedAt: number } }) =>
    state.dataUpdatedAt >= Date.UTC(year, month) ? Number.POSITIVE_INFINITY : 0;
};

export const profitQueries = {
  stats: (account: ProfitAccount) =>
    queryOptions({
      queryKey: [PROFIT_KEY, account, 'stats'],
      staleTime: 0,
      queryFn: ({ signal }) => fetchProfit(account, 'stats', {}, readStats, signal),
    }),
  /** Includes both days. */
  chart: (account: ProfitAccount, startDate: string, endDate: string) =>
    queryOptions({
      queryKey: [PROFIT_KEY, account, 'chart', startDate, endDate],
      staleTime: 0,
      queryFn: ({ signal }) =>
        fetchProfit(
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
      queryKey: [PROFIT_KEY, account, 'month', month],
      staleTime: monthStaleTime(month),
      queryFn: ({ signal }) =>
        fetchProfit(account, 'monthly/calendar', { month }, readProfitMonth, signal),
    }),
} as const;

/** For `invalidateQueries`: everything except past months, which never change. */
export const staleProfitQueryFilters = { queryKey: [PROFIT_KEY], stale: true };
