import type { Decimal } from '../decimal';
import { formatDecimalGrouped } from '../numbers';

/** Limits of a payment method, for one coin on one network. */
export interface PaymentMethodLimits {
  readonly payWayCode: string;
  /** Both limits are inclusive. Null if unknown. */
  readonly minPurchaseAmount: string | null;
  readonly maxPurchaseAmount: string | null;
}

export interface PurchaseLimits {
  readonly min: string;
  readonly max: string;
}

const DONG = 'VND';

/** Returns the number of decimals that users can type for an amount of this currency. */
export const moneyDecimals = (currency: string): number => (currency === DONG ? 0 : 8);

/**
 * Returns "notAvailable" if the coin can't be bought with this payment method, and null if the
 * limits are unknown.
 */
export function purchaseLimitsOf(
  methods: readonly PaymentMethodLimits[],
  payWay: string,
): PurchaseLimits | 'notAvailable' | null {
  const method = methods.find(({ payWayCode }) => payWayCode === payWay);
  if (!method) return 'notAvailable';
  const { minPurchaseAmount: min, maxPurchaseAmount: max } = method;
  return min !== null && max !== null ? { min, max } : null;
}

export type PurchaseProblem = 'decimals' | 'outsideLimits';

export function findPurchaseProblem(
  amount: Decimal,
  currency: string,
  { min, max }: PurchaseLimits,
): PurchaseProblem | null {
  if (amount.decimalPlaces() > moneyDecimals(currency)) return 'decimals';
  return amount.lte(0) || amount.lt(min) || amount.gt(max) ? 'outsideLimits' : null;
}

const MAX_DECIMALS = 20;

/**
 * Formats an amount of money with at least two decimals, and without dropping any. Returns "--" if
 * it is unknown.
 */
export const moneyText = (amount: string | null): string =>
  formatDecimalGrouped(amount, 2, MAX_DECIMALS) ?? '--';

/** Formats an amount of coins with all its decimals. */
export const coinsText = (quantity: string | null): string =>
  formatDecimalGrouped(quantity, 0, MAX_DECIMALS) ?? '--';
