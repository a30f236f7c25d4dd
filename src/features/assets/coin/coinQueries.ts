import { queryOptions } from '@tanstack/react-query';
import {
  anything,
  decimalText,
  flag,
  integerOrNull,
  lenientList,
  optional,
  orElse,
  type Reader,
  record,
  text,
  textForm,
} from '@/lib/read';
import { type ApiResult, dataOrThrow, post } from '@/net/http';

const ask = <T>(path: string, body: object, read: Reader<T>, signal: AbortSignal) =>
  post(path, { body, read, signal }).then(dataOrThrow<T>);

/** Whatever isn't told is left out: it isn't nought. */
const figure = optional(decimalText);

const readSpotCoin = record({
  totalBalanceV2: decimalText,
  normalBalanceV2: figure,
  unavailableBalance: figure,
  totalBalanceUsdV2: figure,
});

const readUnavailable = lenientList(
  record({ type: optional(textForm, ''), typeDesc: optional(textForm, ''), amount: decimalText }),
);

const readIncome = record({
  curPrice: figure,
  avgCost: figure,
  incomeAmount: figure,
  /** A fraction: 0.05 is 5 %. */
  incomeRate: figure,
});

/** What a coin has cost and earned. */
export type Income = ReturnType<typeof readIncome>;

const readFuturesCoin = record({
  totalBalance: figure,
  totalBalanceUsd: figure,
  normalBalance: figure,
  experienceGold: figure,
  unrealizedProfitAmount: figure,
  unrealizedProfitAmountUsd: figure,
});

const COIN = 'assetCoin';

/** What one coin looks like in one account. */
export const coinQueries = {
  spot: (coin: string) =>
    queryOptions({
      queryKey: [COIN, 'spot', coin],
      staleTime: 0,
      queryFn: ({ signal }) =>
        ask('/spot/api/user/assets/spot/detail/v2', { coinSymbol: coin }, readSpotCoin, signal),
    }),
  unavailable: (coin: string) =>
    queryOptions({
      queryKey: [COIN, 'unavailable', coin],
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
      queryKey: [COIN, 'income', coin],
      staleTime: 0,
      queryFn: ({ signal }) =>
        ask('/spot/api/finance/income_analysis', { symbol: `${coin}USDT` }, readIncome, signal),
    }),
  futures: (coin: string) =>
    queryOptions({
      queryKey: [COIN, 'futures', coin],
      staleTime: 0,
      queryFn: ({ signal }) =>
        ask('/spot/api/user/assets/contract/detail', { coinSymbol: coin }, readFuturesCoin, signal),
    }),
} as const;

/** For `invalidateQueries`. */
export const coinDetails = { queryKey: [COIN] };

const readRecommended = lenientList(
  record({
    symbol: text,
    icon: optional(text, ''),
    latestPrice: optional(text, ''),
    showChangeRate: orElse(flag, false),
    changeRate: optional(text),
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

/** What the coins of a deposit have cost, for one coin of it. Telling it twice changes nothing. */
export const correctDepositCost = (
  coin: string,
  price: string,
  amount: string,
): Promise<ApiResult<unknown>> =>
  post('/spot/api/record/update_deposit_price', {
    // The exchange takes both as numbers only.
    body: { symbol: coin, price: Number(price), volume: Number(amount) },
    read: anything,
  });
