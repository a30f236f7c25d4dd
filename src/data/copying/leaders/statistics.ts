import { queryOptions } from '@tanstack/react-query';
import { DAY } from '@/lib/dates';
import {
  decimalOrNull,
  decimalText,
  integerOrNull,
  integerZeroIfMissing,
  lenientList,
  optional,
  optionalRecord,
  orElse,
  type Reader,
  rateOrZero,
  record,
  textOrEmpty,
  unlessEmpty,
} from '@/lib/read';
import { dataOrThrow, get, serverDate } from '@/net/http';
import { copyingQueryKey } from '../recordPages';
import type { Period } from './leaderListQuery';

/**
 * Results of a lead trader in a period, with the exchange's field names. Null if a value isn't
 * known.
 */
const readLeaderStatistics = record({
  totalProfit: decimalOrNull,
  /** In percent. */
  totalYieldRate: unlessEmpty(rateOrZero, null),
  /** In spite of the name: profit of the followers, in USDT. */
  followerYieldRate: decimalOrNull,
  winRate: decimalOrNull,
  maxDrawdown: decimalOrNull,
  totalTrades: integerOrNull,
  profitableTrades: integerOrNull,
  lossTrades: integerOrNull,
  avgProfit: decimalOrNull,
  avgLoss: decimalOrNull,
  profitLossRatio: decimalOrNull,
  /** In spite of the name: trades per day. */
  carryDays: decimalOrNull,
  /** Assets under management, in USDT. Null if the lead trader hides them. */
  aum: decimalOrNull,
  newFollowers: integerOrNull,
  exitFollowers: integerOrNull,
  periodTradeDays: integerOrNull,
  /** In milliseconds. */
  latestTradeTime: integerOrNull,
});

export type LeaderStatistics = ReturnType<typeof readLeaderStatistics>;

/** The lead trader's trades in one coin. */
const readPreference = record({
  coinName: textOrEmpty,
  tradeCount: integerZeroIfMissing,
  profitAmount: decimalOrNull,
  /** Percentage of all trades. */
  percentage: orElse(decimalText, '0'),
});

export type TradePreference = ReturnType<typeof readPreference>;

/** Returns the reader for a response whose only field is a list with this name. */
const listNamed = <Item>(name: string, read: Reader<Item>): Reader<Item[]> => {
  const readResponse = optionalRecord({ [name]: lenientList(read) });
  return (value) => readResponse(value)[name] ?? [];
};

const statisticsQuery =
  <T>(name: string, readData: Reader<T>, empty: T) =>
  (uid: string, period: Period) =>
    queryOptions({
      queryKey: [copyingQueryKey, 'statistics', name, uid, period],
      staleTime: 60_000,
      queryFn: async ({ signal }): Promise<T> => {
        const request = { query: { uid, date: String(period) }, read: readData, signal };
        return dataOrThrow(await get(`/follow/statistics/leader/${name}`, request), empty);
      },
    });

export const leaderStatisticsQuery = statisticsQuery('data', optional(readLeaderStatistics), null);
export const tradePreferenceQuery = statisticsQuery(
  'trade/preference',
  listNamed('list', readPreference),
  [],
);

export interface DayValue {
  /** "2025-06-01" */
  readonly date: string;
  readonly value: string;
}

/**
 * Returns an unreadable date unchanged. That does no harm, as the chart places its points by their
 * order.
 */
const dayBefore = (date: string): string => {
  const time = Date.parse(date);
  return Number.isNaN(time) ? date : new Date(time - DAY).toISOString().slice(0, 10);
};

/** A line needs two points, so this adds a zero for the day before the first one. */
export function prependZeroDay(days: readonly DayValue[], today: Date): readonly DayValue[] {
  const date = today.toISOString().slice(0, 10);
  const [first = { date, value: '0' }, second] = days;
  return second ? days : [{ date: dayBefore(first.date || date), value: '0' }, first];
}

const readCurve = (name: string): Reader<readonly DayValue[]> => {
  const readDays = listNamed(name, (value) => ({
    ...record({ date: textOrEmpty })(value),
    value: record({ [name]: rateOrZero })(value)[name] ?? '0',
  }));
  return (value) => prependZeroDay(readDays(value), serverDate());
};

/** Totals since the first day of the period, in USDT and in percent. */
export const profitCurveQuery = statisticsQuery('profit/amount', readCurve('profitAmount'), []);
export const yieldCurveQuery = statisticsQuery('yield/rate', readCurve('yieldRate'), []);
