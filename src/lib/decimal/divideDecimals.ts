import { Decimal } from './Decimal';

/** An average without trades or a rate without a price is 0, not an error. */
export const divideDecimals = (dividend: Decimal, divisor: Decimal): Decimal =>
  divisor.isZero() ? new Decimal(0) : dividend.div(divisor);
