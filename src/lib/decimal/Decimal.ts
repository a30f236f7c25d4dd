import { Decimal as DecimalJs } from 'decimal.js';

/**
 * The one number type for prices, amounts and balances. Sums and products of real amounts are
 * exact; a quotient keeps 80 digits. Digits are cut off unless a rounding is named, and the text
 * form never has an exponent.
 */
export const Decimal = DecimalJs.clone({
  precision: 80,
  rounding: DecimalJs.ROUND_DOWN,
  maxE: 1000,
  minE: -1000,
  toExpPos: 1001,
  toExpNeg: -1001,
});
export type Decimal = DecimalJs;
