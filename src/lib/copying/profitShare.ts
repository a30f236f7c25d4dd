import { Decimal, maxDecimal } from '../decimal';

const ZERO = new Decimal(0);
const PAID_DECIMALS = 6;

/** The lead trader's part of what was booked for a position; losses take from earlier profits. */
export const shareOf = (booked: Decimal, percent: Decimal | number): Decimal =>
  booked.times(percent).div(100);

/** What is set aside for him, of the sum of all parts. */
export const pendingShare = (sum: Decimal): Decimal => maxDecimal(sum, ZERO);

/** What he is paid of it; the rest stays in the sum. */
export const payableShare = (sum: Decimal): Decimal =>
  pendingShare(sum).toDecimalPlaces(PAID_DECIMALS, Decimal.ROUND_DOWN);
