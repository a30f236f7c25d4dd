import { Decimal, maxDecimal } from '../decimal';

const ZERO = new Decimal(0);
const PAID_DECIMALS = 6;

/**
 * Returns the lead trader's share of the profit of a position. Negative for losses, which reduce
 * the share of earlier profits.
 */
export const leaderShareOf = (profit: Decimal, percent: Decimal | number): Decimal =>
  profit.times(percent).div(100);

/** Returns the amount that is reserved for the lead trader. `sum` is the total of all shares. */
export const pendingShare = (sum: Decimal): Decimal => maxDecimal(sum, ZERO);

/** Returns the amount that is paid to the lead trader. The remainder stays in `sum`. */
export const payableShare = (sum: Decimal): Decimal =>
  pendingShare(sum).toDecimalPlaces(PAID_DECIMALS, Decimal.ROUND_DOWN);
