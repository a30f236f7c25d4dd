import { queryOptions } from '@tanstack/react-query';
import { coinBalancesKey } from '@/data/assets/accounts';
import { Decimal } from '@/lib/decimal';
import {
  anything,
  decimalOrNull,
  decimalOrZero,
  flagOrFalse,
  integerOrNull,
  lenientList,
  optionalRecord,
  type Reader,
  record,
  textOrEmpty,
} from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import { findDepositCost } from './depositCost.lookUp';

const ask = <T>(path: string, body: object, read: Reader<T>, signal: AbortSignal) =>
  post(path, { body, read, signal }).then(dataOrThrow<T>);

/** Of a coin of which nothing is left the exchange may say nothing: what was read of it before no longer holds. */
const readSpotCoin = optionalRecord({
  totalBalanceV2: decimalOrZero,
  normalBalanceV2: decimalOrZero,
  unavailableBalance: decimalOrZero,
  totalBalanceUsdV2: decimalOrZero,
});

const readUnavailable = lenientList(
  record({ type: textOrEmpty, typeDesc: textOrEmpty, amount: decimalOrZero }),
);

/** What a coin has cost and earned: what is missing isn't known, and no 0. */
const readIncome = optionalRecord({
  curPrice: decimalOrNull,
  avgCost: decimalOrNull,
  incomeAmount: decimalOrNull,
  /** A fraction: 0.05 is 5 %. */
  incomeRate: decimalOrNull,
});

const readFuturesCoin = optionalRecord({
  totalBalance: decimalOrZero,
  totalBalanceUsd: decimalOrZero,
  normalBalance: decimalOrZero,
  experienceGold: decimalOrZero,
  unrealizedProfitAmount: decimalOrZero,
  unrealizedProfitAmountUsd: decimalOrZero,
});

/** What one coin looks like in one account. */
export const coinQueries = {
  spot: (coin: string) =>
    queryOptions({
      queryKey: [...coinBalancesKey, 'spot', coin],
      staleTime: 0,
      queryFn: ({ signal }) =>
        ask('/spot/api/user/assets/spot/detail/v2', { coinSymbol: coin }, readSpotCoin, signal),
    }),
  unavailable: (coin: string) =>
    queryOptions({
      queryKey: [...coinBalancesKey, 'unavailable', coin],
      staleTime: 0,
      queryFn: ({ signal }) =>
        ask(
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
        ask(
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
        ask('/spot/api/user/assets/contract/detail', { coinSymbol: coin }, readFuturesCoin, signal),
    }),
} as const;

/** For `invalidateQueries`. */
export const coinDetails = { queryKey: coinBalancesKey };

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

/** To begin with. */
export const recommendedCoins = queryOptions({
  queryKey: ['recommendedCoins'],
  queryFn: ({ signal }) =>
    ask('/spot/api/finance/new_user_recommend_assets', {}, readRecommended, signal),
});

/** As a number, unless that would lose digits, and with them the deposit. */
const exactly = (amount: string): number | string =>
  new Decimal(Number(amount)).eq(amount) ? Number(amount) : amount;

/** What the coins of a deposit have cost, for one coin of it. */
export const correctingDepositCost = (coin: string, price: string, amount: string) => ({
  key: 'depositCost',
  path: '/spot/api/record/update_deposit_price',
  body: { symbol: coin, price: exactly(price), volume: exactly(amount) },
  read: anything,
  find: findDepositCost({ coin, price, amount }),
});
