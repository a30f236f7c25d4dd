import { useFiatRate, useSymbol, useTicker } from '@/data/markets';
import { type Decimal, type DecimalInput, tryParseDecimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { useChoice } from '@/platform/storage';
import { currencyCode, currencySign, displayCurrency } from './displayCurrency';

/** The exchange says itself what these cost in each currency. */
const DOLLARS: Readonly<Record<string, 'USDT' | 'USDC'>> = {
  USD: 'USDT',
  USDT: 'USDT',
  USDC: 'USDC',
};

/** Decimals that tell something, whatever the size: "4.02", "0.00001153". */
const usefulPlaces = (value: Decimal) =>
  value.isZero() || value.abs().gte(1) ? 2 : 3 - value.exponent();

/**
 * What so much of any coin is in the user's own currency: "¥7,123.45"; "--" while the amount, the
 * rate or the coin's price isn't known. Without `places`, and for a coin that isn't worth about a
 * dollar, there are as many decimals as it takes.
 */
export function useWorth(amount: DecimalInput, coin: string, places?: number): string {
  const choice = useChoice(displayCurrency);
  const dollar = DOLLARS[coin];
  const rate = useFiatRate(currencyCode(choice))?.[dollar ?? 'USDT'];
  const pair = useSymbol('spot', dollar ? '' : `${coin}USDT`);
  const price = useTicker('spot', pair?.symbol ?? '', (ticker) => ticker?.close);
  const inDollars = dollar ? tryParseDecimal(amount) : product(amount, price);
  const value = product(inDollars, rate);
  if (!value) return '--';
  const size = formatDecimal(value.abs(), (dollar && places) ?? usefulPlaces(value));
  return `${value.lt(0) ? '-' : ''}${currencySign(choice)}${size}`;
}

function product(one: DecimalInput, other: DecimalInput): Decimal | null {
  const factors = [tryParseDecimal(one), tryParseDecimal(other)] as const;
  return factors[0] && factors[1] && factors[0].times(factors[1]);
}
