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
import { useChoice } from '@/platform/storage';
import {
  type CurrencyChoice,
  currencyCode,
  currencySign,
  displayCurrency,
} from './displayCurrency';

/** The exchange says itself what these cost in each currency. */
const DOLLARS: Readonly<Record<string, 'USDT' | 'USDC'>> = {
  USD: 'USDT',
  USDT: 'USDT',
  USDC: 'USDC',
};

/** Decimals that tell something, whatever the size: "4.02", "0.00001153". */
const usefulPlaces = (value: Decimal) =>
  value.isZero() || value.abs().gte(1) ? 2 : 3 - value.exponent();

interface Rates {
  readonly choice: CurrencyChoice;
  readonly rate: FiatRate | undefined;
  /** Of one coin in dollars, where it isn't a dollar itself. */
  readonly price: string | undefined;
}

function worthAt(amount: DecimalInput, coin: string, places: number | undefined, known: Rates) {
  const dollar = DOLLARS[coin];
  const inDollars = dollar ? tryParseDecimal(amount) : product(amount, known.price);
  const value = product(inDollars, known.rate?.[dollar ?? 'USDT']);
  if (!value) return '--';
  const size = formatDecimal(value.abs(), (dollar && places) ?? usefulPlaces(value));
  return `${value.lt(0) ? '-' : ''}${currencySign(known.choice)}${size}`;
}

/** The pair whose price tells what a coin is in dollars; empty for a dollar. */
export const dollarPairOf = (coin: string): string =>
  DOLLARS[coin] ? '' : `${coin}USDT`.toUpperCase();

/**
 * What so much of any coin is in the user's own currency: "¥7,123.45"; "--" while the amount, the
 * rate or the coin's price isn't known. Without `places`, and for a coin that isn't worth about a
 * dollar, there are as many decimals as it takes.
 */
export function useWorth(amount: DecimalInput, coin: string, places?: number): string {
  const choice = useChoice(displayCurrency);
  const rate = useFiatRate(currencyCode(choice));
  const pair = useSymbol('spot', dollarPairOf(coin));
  const price = useTicker('spot', pair?.symbol ?? '', (ticker) => ticker?.close);
  return worthAt(amount, coin, places, { choice, rate, price });
}

/** The same at this moment, for code outside views. */
export function worthNow(amount: DecimalInput, coin: string, places?: number): string {
  const choice = displayCurrency.get();
  const rate = findFiatRate(currencyCode(choice));
  const price = latestTicker({ market: 'spot', symbol: dollarPairOf(coin) })?.close;
  return worthAt(amount, coin, places, { choice, rate, price });
}

function product(one: DecimalInput, other: DecimalInput): Decimal | null {
  const factors = [tryParseDecimal(one), tryParseDecimal(other)] as const;
  return factors[0] && factors[1] && factors[0].times(factors[1]);
}
