import {
  type FiatRate,
  findFiatRate,
  latestTicker,
  useFiatRate,
  useSymbol,
  useTicker,
} from '@/data/markets';
import { type Decimal, type DecimalInput, tryParseDecimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { useStoredSetting } from '@/platform/storage';
import {
  type CurrencyChoice,
  currencyCode,
  currencySign,
  displayCurrency,
} from './displayCurrency';

/** Coins for which the exchange sends exchange rates to all fiat currencies. */
const DOLLARS: Readonly<Record<string, 'USDT' | 'USDC'>> = {
  USD: 'USDT',
  USDT: 'USDT',
  USDC: 'USDC',
};

/**
 * Returns the number of decimals to display: two for values from 1, otherwise enough for four
 * significant digits, as in "0.00001153".
 */
const usefulDecimals = (value: Decimal) =>
  value.isZero() || value.abs().gte(1) ? 2 : 3 - value.exponent();

interface Rates {
  readonly currency: CurrencyChoice;
  readonly rate: FiatRate | undefined;
  /** Price of the coin in USDT. Not needed for the coins in `DOLLARS`. */
  readonly price: string | undefined;
}

function formatFiatValue(
  amount: DecimalInput,
  coin: string,
  decimals: number | undefined,
  rates: Rates,
) {
  const dollar = DOLLARS[coin];
  const inDollars = dollar ? tryParseDecimal(amount) : product(amount, rates.price);
  const value = product(inDollars, rates.rate?.[dollar ?? 'USDT']);
  if (!value) return '--';
  const digits = formatDecimal(value.abs(), (dollar && decimals) ?? usefulDecimals(value));
  return `${value.lt(0) ? '-' : ''}${currencySign(rates.currency)}${digits}`;
}

/** Returns the pair that has the coin's price in USDT; empty for the coins in `DOLLARS`. */
export const dollarPairOf = (coin: string): string =>
  DOLLARS[coin] ? '' : `${coin}USDT`.toUpperCase();

/**
 * Returns the value of an amount in the user's currency, such as "¥7,123.45". Returns "--" if the
 * amount, the exchange rate or the coin's price isn't known. `decimals` only applies to the coins
 * in `DOLLARS`; for others, the number of decimals depends on the value.
 */
export function useFiatValue(amount: DecimalInput, coin: string, decimals?: number): string {
  const currency = useStoredSetting(displayCurrency);
  const rate = useFiatRate(currencyCode(currency));
  const pair = useSymbol('spot', dollarPairOf(coin));
  const price = useTicker('spot', pair?.symbol ?? '', (ticker) => ticker?.close);
  return formatFiatValue(amount, coin, decimals, { currency, rate, price });
}

/** Returns the same value once, for code outside React. */
export function fiatValueNow(amount: DecimalInput, coin: string, decimals?: number): string {
  const currency = displayCurrency.get();
  const rate = findFiatRate(currencyCode(currency));
  const price = latestTicker({ market: 'spot', symbol: dollarPairOf(coin) })?.close;
  return formatFiatValue(amount, coin, decimals, { currency, rate, price });
}

function product(one: DecimalInput, other: DecimalInput): Decimal | null {
  const factors = [tryParseDecimal(one), tryParseDecimal(other)] as const;
  return factors[0] && factors[1] && factors[0].times(factors[1]);
}
