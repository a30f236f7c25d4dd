import { queryOptions } from '@tanstack/react-query';
import { limitsOf } from '@/lib/buying';
import {
  decimalOrNull,
  decimalOrZero,
  flagOrFalse,
  integer,
  lenientList,
  orElse,
  positiveDecimal,
  type Reader,
  record,
  sentList,
  text,
  textForm,
  textOrEmpty,
} from '@/lib/read';
import { dataOrThrow, get, post } from '@/net/http';

const SHOP = '/spot/api/otc/alchemyPay/order';
export const PLACE_ORDER = `${SHOP}/placeOrder`;

/** What is sold and at which terms is asked for anew each time. */
const staleTime = 0;

const readService = record({
  name: textOrEmpty,
  logo: textOrEmpty,
  status: orElse(integer, 0),
});

/** Who sells coins. */
export type BuyCryptoService = ReturnType<typeof readService>;

const readCurrency = record({
  currency: textOrEmpty,
  pay_way_code: textOrEmpty,
  pay_way_name: textOrEmpty,
});

/** A currency, and a way to pay in it. */
export type BuyCryptoFiatCurrency = ReturnType<typeof readCurrency>;

const readCoin = record({
  buy_enable: orElse(integer, 0),
  icon: textOrEmpty,
  crypto: text,
  network: textOrEmpty,
});

/** A coin, and the network over which it comes. */
export type BuyCryptoReceiveCoin = ReturnType<typeof readCoin>;

/** The wallets of phones, which take no payment from within an app's page. */
const NOT_HERE = ['501', '701'];

const readCurrencies: Reader<readonly BuyCryptoFiatCurrency[]> = (value) =>
  lenientList(readCurrency)(value).filter(
    ({ currency, pay_way_code }) => currency && pay_way_code && !NOT_HERE.includes(pay_way_code),
  );

/** Orders may still be there for others. */
export const isBuyable = ({ buy_enable }: BuyCryptoReceiveCoin) => buy_enable === 1;

const ask = <T>(path: string, read: Reader<readonly T[]>, signal: AbortSignal) =>
  get(path, { read, signal }).then((result) => dataOrThrow(result, []));

/** The provider answers in an envelope of its own. */
const provided = <T>(read: Reader<T>) => record({ data: read });

export const servicesQuery = queryOptions({
  queryKey: ['buying', 'services'],
  staleTime,
  queryFn: ({ signal }) =>
    ask('/spot/api/thirdparty/payment/v2/config', lenientList(readService), signal),
});

export const currenciesQuery = queryOptions({
  queryKey: ['buying', 'currencies'],
  staleTime,
  queryFn: ({ signal }) => ask(`${SHOP}/fiatCurrency`, readCurrencies, signal),
});

export const coinsQuery = queryOptions({
  queryKey: ['buying', 'coins'],
  staleTime,
  queryFn: ({ signal }) => ask(`${SHOP}/cryptoCurrency`, lenientList(readCoin), signal),
});

const readWay = record({
  payWayCode: textForm,
  minPurchaseAmount: decimalOrZero,
  maxPurchaseAmount: decimalOrNull,
});

/** No list means that there are no ways to pay only where the provider has found what it was asked for. */
const readWays = record({ success: flagOrFalse, data: orElse(sentList(readWay), null) });

export interface Choice {
  readonly payment: BuyCryptoFiatCurrency;
  readonly coin: BuyCryptoReceiveCoin;
}

/** What can be paid at a time, for exactly this choice. */
export const limitsQuery = ({ payment, coin }: Choice) =>
  queryOptions({
    queryKey: ['buying', 'limits', payment, coin],
    staleTime,
    queryFn: async ({ signal }) => {
      const { crypto, network } = coin;
      const body = { crypto, fiat: payment.currency, network, side: 'BUY' };
      const answer = await post(`${SHOP}/cryptoFiatMethod`, { body, read: readWays, signal });
      const { success, data } = dataOrThrow(answer);
      return data || success ? limitsOf(data ?? [], payment.pay_way_code) : null;
    },
  });

export interface Purchase extends Choice {
  readonly amount: string;
}

const readQuote = provided(
  record({
    cryptoPrice: positiveDecimal,
    cryptoQuantity: positiveDecimal,
    /** All fees together. A quote without them doesn't say that there are none. */
    rampFee: decimalOrNull,
  }),
);

/** A preview of what a payment buys. */
export type BuyCryptoPaymentDetail = ReturnType<typeof readQuote>['data'];

export async function fetchQuote({ amount, payment, coin }: Purchase) {
  const answer = await post(`${SHOP}/quote`, {
    body: {
      crypto: coin.crypto,
      fiat: payment.currency,
      network: coin.network,
      amount,
      payWayCode: payment.pay_way_code,
      side: 'BUY',
    },
    read: readQuote,
  });
  return dataOrThrow(answer).data;
}
