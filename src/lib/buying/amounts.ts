import type { Decimal } from '../decimal';
import { formatDecimalGrouped } from '../numbers';

/** One way to pay for one coin on one network, and what it takes at a time. */
export interface WayLimits {
  readonly payWayCode: string;
  /** Both are still allowed. Null is not known. */
  readonly minPurchaseAmount: string | null;
  readonly maxPurchaseAmount: string | null;
}

export interface Limits {
  readonly least: string;
  readonly most: string;
}

const DONG = 'VND';

/** Of an amount of money that is typed. */
export const moneyDecimals = (currency: string): number => (currency === DONG ? 0 : 8);

/** "notBought": the coin can't be paid for in this way. Null: nobody knows the limits. */
export function limitsOf(ways: readonly WayLimits[], payWay: string): Limits | 'notBought' | null {
  const way = ways.find(({ payWayCode }) => payWayCode === payWay);
  if (!way) return 'notBought';
  const { minPurchaseAmount: least, maxPurchaseAmount: most } = way;
  return least !== null && most !== null ? { least, most } : null;
}

export type AmountFault = 'decimals' | 'outside';

export function amountFault(
  amount: Decimal,
  currency: string,
  { least, most }: Limits,
): AmountFault | null {
  if (amount.decimalPlaces() > moneyDecimals(currency)) return 'decimals';
  return amount.lte(0) || amount.lt(least) || amount.gt(most) ? 'outside' : null;
}

const MOST_DECIMALS = 20;

/** Money as it stands on screen: cents at least, and no digit lost. "--" where it isn't known. */
export const moneyText = (amount: string | null): string =>
  formatDecimalGrouped(amount, 2, MOST_DECIMALS) ?? '--';

/** Coins, to the last digit. */
export const coinsText = (quantity: string | null): string =>
  formatDecimalGrouped(quantity, 0, MOST_DECIMALS) ?? '--';
