import { type DecimalInput, toDecimalOrZero } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { currencyCode, currencySign } from './CurrencyChoice';
import { type DisplayCurrency, displayCurrency } from './displayCurrency';

export interface ValueFormat {
  readonly places?: number;
  /** What the amount is counted in. */
  readonly coin?: 'USDT' | 'USDC';
}

/** An amount of dollar coins as the user's own currency: "¥7,123.45". */
export function formatAmountInDisplayCurrency(
  amount: DecimalInput,
  { places = 2, coin = 'USDT' }: ValueFormat = {},
  { choice, rates }: DisplayCurrency = displayCurrency().getState(),
): string {
  const rate = rates.get(currencyCode(choice));
  const value = toDecimalOrZero(amount).times(toDecimalOrZero(rate ? rate[coin] : 1));
  return currencySign(choice) + formatDecimal(value, places);
}
