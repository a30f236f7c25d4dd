import { queryOptions } from '@tanstack/react-query';
import { purchaseLimitsOf } from '@/lib/buying';
import {
  decimalOrNull,
  decimalZeroIfMissing,
  flagOrFalse,
  integer,
  lenientList,
  orElse,
  positiveDecimal,
  type Reader,
  record,
  requiredList,
  scalarText,
  text,
  textOrEmpty,
} from '@/lib/read';
import { dataOrThrow, get, post } from '@/net/http';

const ORDER_PATH = '/spot/api/otc/alchemyPay/order';
export const PLACE_ORDER_PATH = `${ORDER_PATH}/placeOrder`;

/** Offers and prices are reloaded whenever they are needed. */
const staleTime = 0;

const readService = record({
  name: textOrEmpty,
  logo: textOrEmpty,
  status: orElse(integer, 0),
});

/** Provider that sells coins. */
export type BuyCryptoService = ReturnType<typeof readService>;

const readCurrency = record({
  currency: textOrEmpty,
  pay_way_code: textOrEmpty,
  pay_way_name: textOrEmpty,
});

/** Currency together with a payment method. */
export type BuyCryptoFiatCurrency = ReturnType<typeof readCurrency>;

const readCoin = record({
  buy_enable: orElse(integer, 0),
  icon: textOrEmpty,
  crypto: text,
  network: textOrEmpty,
});

/** Coin together with the network on which it is delivered. */
export type BuyCryptoReceiveCoin = ReturnType<typeof readCoin>;

/** Codes of phone wallets, which don't accept payments inside a web view. */
const UNSUPPORTED_PAYMENT_METHODS = ['501', '701'];

const readCurrencies: Reader<readonly BuyCryptoFiatCurrency[]> = (value) =>
  lenientList(readCurrency)(value).filter(
    ({ currency, pay_way_code }) =>
      currency && pay_way_code && !UNSUPPORTED_PAYMENT_METHODS.includes(pay_way_code),
  );

/** The list also contains coins that are no longer sold, as there may be orders for them. */
export const isBuyable = ({ buy_enable }: BuyCryptoReceiveCoin) => buy_enable === 1;

const fetchList = <T>(path: string, read: Reader<readonly T[]>, signal: AbortSignal) =>
  get(path, { read, signal }).then((result) => dataOrThrow(result, []));

/** Returns a reader for responses of the provider, which wrap the data in another `data`. */
const providerResponseReader = <T>(read: Reader<T>) => record({ data: read });

export const servicesQuery = queryOptions({
  queryKey: ['buying', 'services'],
  staleTime,
  queryFn: ({ signal }) =>
    fetchList('/spot/api/thirdparty/payment/v2/config', lenientList(readService), signal),
});

export const currenciesQuery = queryOptions({
  queryKey: ['buying', 'currencies'],
  staleTime,
  queryFn: ({ signal }) => fetchList(`${ORDER_PATH}/fiatCurrency`, readCurrencies, signal),
});

export const coinsQuery = queryOptions({
  queryKey: ['buying', 'coins'],
  staleTime,
  queryFn: ({ signal }) => fetchList(`${ORDER_PATH}/cryptoCurrency`, lenientList(readCoin), signal),
});

const readPaymentMethod = record({
  payWayCode: scalarText,
  minPurchaseAmount: decimalZeroIfMissing,
  maxPurchaseAmount: decimalOrNull,
});

/**
 * A missing list means "no payment methods" only if `success` is true. Otherwise the limits are
 * unknown.
 */
const readPaymentMethods = record({
  success: flagOrFalse,
  data: orElse(requiredList(readPaymentMethod), null),
});

export interface PaymentAndCoin {
  readonly payment: BuyCryptoFiatCurrency;
  readonly coin: BuyCryptoReceiveCoin;
}

/**
 * Minimum and maximum per purchase for this payment method and coin. Null if unknown,
 * "notAvailable" if the coin can't be bought with this payment method.
 */
export const limitsQuery = ({ payment, coin }: PaymentAndCoin) =>
  queryOptions({
    queryKey: ['buying', 'limits', payment, coin],
    staleTime,
    queryFn: async ({ signal }) => {
      const { crypto, network } = coin;
      const body = { crypto, fiat: payment.currency, network, side: 'BUY' };
      const response = await post(`${ORDER_PATH}/cryptoFiatMethod`, {
        body,
        read: readPaymentMethods,
        signal,
      });
      const { success, data } = dataOrThrow(response);
      return data || success ? purchaseLimitsOf(data ?? [], payment.pay_way_code) : null;
    },
  });

export interface Purchase extends PaymentAndCoin {
  readonly amount: string;
}

const readQuote = providerResponseReader(
  record({
    cryptoPrice: positiveDecimal,
    cryptoQuantity: positiveDecimal,
    /** Sum of all fees. Null means unknown, not free. */
    rampFee: decimalOrNull,
  }),
);

/** Preview of a purchase: price, number of coins and fees. */
export type BuyCryptoPaymentDetail = ReturnType<typeof readQuote>['data'];

export async function fetchQuote({ amount, payment, coin }: Purchase) {
  const response = await post(`${ORDER_PATH}/quote`, {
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
  return dataOrThrow(response).data;
}
