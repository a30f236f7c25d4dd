import { queryOptions } from '@tanstack/react-query';
import { DAY } from '@/lib/dates';
import {
  decimalOrNull,
  decimalText,
  integerOrNull,
  integerOrZero,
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
import { copyingKey } from '../recordPages';
import type { Period } from './leaderList';

/** What a lead trader has done in a period, under the exchange's own names; null is "not known". */
const readLeaderStatistics = record({
  totalProfit: decimalOrNull,
  /** In percent. */
  totalYieldRate: unlessEmpty(rateOrZero, null),
  /** What his followers have earned, in USDT. */
  followerYieldRate: decimalOrNull,
  winRate: decimalOrNull,
  maxDrawdown: decimalOrNull,
  totalTrades: integerOrNull,
  profitableTrades: integerOrNull,
  lossTrades: integerOrNull,
  avgProfit: decimalOrNull,
  avgLoss: decimalOrNull,
  profitLossRatio: decimalOrNull,
  /** Trades a day. */
  carryDays: decimalOrNull,
  /** Null when he hides it. */
  aum: decimalOrNull,
  newFollowers: integerOrNull,
  exitFollowers: integerOrNull,
  periodTradeDays: integerOrNull,
  /** In milliseconds. */
  latestTradeTime: integerOrNull,
});

export type LeaderStatistics = ReturnType<typeof readLeaderStatistics>;

/** What he has traded in one coin. */
const readPreference = record({
  coinName: textOrEmpty,
  tradeCount: integerOrZero,
  profitAmount: decimalOrNull,
  /** Of all his trades, in percent. */
  percentage: orElse(decimalText, '0'),
});

export type TradePreference = ReturnType<typeof readPreference>;

/** The answer is a record that holds nothing but a list. */
const listNamed = <Item>(name: string, read: Reader<Item>): Reader<Item[]> => {
  const readAnswer = optionalRecord({ [name]: lenientList(read) });
  return (value) => readAnswer(value)[name] ?? [];
};

const query =
  <T>(name: string, readData: Reader<T>, empty: T) =>
  (uid: string, period: Period) =>
    queryOptions({
      queryKey: [copyingKey, 'statistics', name, uid, period],
      staleTime: 60_000,
      queryFn: async ({ signal }): Promise<T> => {
        const asked = { query: { uid, date: String(period) }, read: readData, signal };
        return dataOrThrow(await get(`/follow/statistics/leader/${name}`, asked), empty);
      },
    });

export const leaderStatistics = query('data', optional(readLeaderStatistics), null);
export const tradePreference = query('trade/preference', listNamed('list', readPreference), []);

export interface DayValue {
  /** "2025-06-01" */
  readonly date: string;
  readonly value: string;
}

/** A day that can't be read stays as it is: points are placed by their order. */
const dayBefore = (date: string): string => {
  const time = Date.parse(date);
  return Number.isNaN(time) ? date : new Date(time - DAY).toISOString().slice(0, 10);
};

/** A line needs two points: before the first day there was nothing yet. */
export function withBeginning(days: readonly DayValue[], today: Date): readonly DayValue[] {
  const date = today.toISOString().slice(0, 10);
  const [first = { date, value: '0' }, second] = days;
  return second ? days : [{ date: dayBefore(first.date || date), value: '0' }, first];
}

const readCurve = (name: string): Reader<readonly DayValue[]> => {
  const readDays = listNamed(name, (value) => ({
    ...record({ date: textOrEmpty })(value),
    value: record({ [name]: rateOrZero })(value)[name] ?? '0',
  }));
  return (value) => withBeginning(readDays(value), serverDate());
};

/** Both add up from the period's first day: in USDT, and in percent. */
export const profitCurve = query('profit/amount', readCurve('profitAmount'), []);
export const yieldCurve = query('yield/rate', readCurve('yieldRate'), []);
