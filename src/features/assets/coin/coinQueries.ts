import { queryOptions } from '@tanstack/react-query';
import { coinBalancesKey } from '@/data/assets/accounts';
import { Decimal } from '@/lib/decimal';
import {
  anything,
  decimalOrNull,
  decimalZeroIfMissing,
  flagOrFalse,
  integerOrNull,
  lenientList,
  optionalRecord,
  type Reader,
  record,
  textOrEmpty,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import { depositCostLookUp } from './depositCost.lookUp';

const fetchData = <T>(path: string, body: object, read: Reader<T>, signal: AbortSignal) =>
  post(path, { body, read, signal }).then(dataOrThrow<T>);

/**
 * If none of the coin is left, the exchange may send no data. This counts as 0, so that the page
 * doesn't keep the old amounts.
 */
const readSpotCoin = optionalRecord({
  totalBalanceV2: decimalZeroIfMissing,
  normalBalanceV2: decimalZeroIfMissing,
  unavailableBalance: decimalZeroIfMissing,
  totalBalanceUsdV2: decimalZeroIfMissing,
});

const readUnavailable = lenientList(
  record({ type: textOrEmpty, typeDesc: textOrEmpty, amount: decimalZeroIfMissing }),
);

/** Cost and profit of a coin. Missing values are unknown, not 0. */
const readIncome = optionalRecord({
  curPrice: decimalOrNull,
  avgCost: decimalOrNull,
  incomeAmount: decimalOrNull,
  /** Fraction: 0.05 is 5%. */
  incomeRate: decimalOrNull,
});

const readFuturesCoin = optionalRecord({
  totalBalance: decimalZeroIfMissing,
  totalBalanceUsd: decimalZeroIfMissing,
  normalBalance: decimalZeroIfMissing,
  experienceGold: decimalZeroIfMissing,
  unrealizedProfitAmount: decimalZeroIfMissing,
  unrealizedProfitAmountUsd: decimalZeroIfMissing,
});

/** Data of one coin in one account. */
export const coinQueries = {
  spot: (coin: string) =>
    queryOptions({
      queryKey: [...coinBalancesKey, 'spot', coin],
      staleTime: 0,
      queryFn: ({ signal }) =>
        fetchData(
          '/spot/api/user/assets/spot/detail/v2',
          { coinSymbol: coin },
          readSpotCoin,
          signal,
        ),
    }),
  unavailable: (coin: string) =>
    queryOptions({
      queryKey: [...coinBalancesKey, 'unavailable', coin],
      staleTime: 0,
      queryFn: ({ signal }) =>
        fetchData(
          '/spot/api/user/assets/spot/unavailable/detail',
          { coinSymbol: coin },
          readUnavailable,
          signal,
        ),
    }),
  income: (coin: string) =>
    queryOptions({
      queryKey: [...coinBalancesKey, 'income', coin],
      staleTime: 0,
      queryFn: ({ signal }) =>
        fetchData(
          '/spot/api/finance/income_analysis',
          { symbol: `${coin}USDT`.toUpperCase() },
          readIncome,
          signal,
        ),
    }),
  futures: (coin: string) =>
    queryOptions({
      queryKey: [...coinBalancesKey, 'futures', coin],
      staleTime: 0,
      queryFn: ({ signal }) =>
        fetchData(
          '/spot/api/user/assets/contract/detail',
          { coinSymbol: coin },
          readFuturesCoin,
          signal,
        ),
    }),
} as const;

/** Matches the queries of all coins. */
export const coinQueryFilters = { queryKey: coinBalancesKey };

const readRecommended = lenientList(
  record({
    symbol: textOrEmpty,
    icon: textOrEmpty,
    latestPrice: textOrEmpty,
    showChangeRate: flagOrFalse,
    changeRate: decimalOrNull,
    changeRateYears: integerOrNull,
  }),
);

export type RecommendedCoin = ReturnType<typeof readRecommended>[number];

/** Coins that the exchange recommends to new users. */
export const recommendedCoinsQuery = queryOptions({
  queryKey: ['recommendedCoins'],
  queryFn: ({ signal }) =>
    fetchData('/spot/api/finance/new_user_recommend_assets', {}, readRecommended, signal),
});

/**
 * Returns a number, or a string if the number would lose digits: the exchange finds the deposit by
 * its exact amount.
 */
const toExactNumber = (amount: string): number | string =>
  new Decimal(Number(amount)).eq(amount) ? Number(amount) : amount;

/** Returns the action that corrects the cost of a deposit. `price` is the price of one coin. */
export const depositCostAction = (coin: string, price: string, amount: string) => ({
  key: 'depositCost',
  path: '/spot/api/record/update_deposit_price',
  body: { symbol: coin, price: toExactNumber(price), volume: toExactNumber(amount) },
  read: anything,
  lookUp: depositCostLookUp({ coin, price, amount }),
});
