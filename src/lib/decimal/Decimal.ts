import DecimalLight from 'decimal.js-light';

/**
 * The one number type for prices, amounts and balances. Sums and products of real amounts are
 * exact; a quotient keeps 80 digits. Digits are cut off unless a rounding is named, and the text
 * form never has an exponent.
 */
export const Decimal = DecimalLight.clone({
  precision: 80,
  rounding: DecimalLight.ROUND_DOWN,
  toExpPos: 1001,
  toExpNeg: -1001,
});
export type Decimal = DecimalLight;
