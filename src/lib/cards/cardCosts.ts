import { Decimal, minDecimal } from '../decimal';

/** Maximum number of decimals that users can type. */
export const CARD_DECIMALS = 2;

export interface CardCosts {
  readonly amount: Decimal;
  readonly fee: Decimal;
  /** Price of a new card. 0 for a top-up. */
  readonly price: Decimal;
  /** Amount that is deducted from the spot account. */
  readonly total: Decimal;
}

/**
 * Calculates the costs of a new card or a top-up. `feeRate` is in percent, and is charged on
 * `amount` but not on `price`.
 */
export function cardCosts(
  amount: Decimal,
  feeRate: Decimal,
  price: Decimal = new Decimal(0),
): CardCosts {
  const fee = amount.times(feeRate).div(100);
  return { amount, fee, price, total: amount.plus(price).plus(fee) };
}

export interface CardLimits {
  readonly min: Decimal;
  readonly max: Decimal;
}

export type CardCostProblem = 'belowMin' | 'aboveMax' | 'exceedsBalance';

/** Returns the first reason why the payment isn't possible, or null. */
export function checkCardCosts(
  { amount, total }: CardCosts,
  { min, max }: CardLimits,
  balance: Decimal,
): CardCostProblem | null {
  if (amount.lt(min)) return 'belowMin';
  if (amount.gt(max)) return 'aboveMax';
  return total.gt(balance) ? 'exceedsBalance' : null;
}

/** Returns the maximum amount for topping up an existing card. */
export const maxTopUp = (balance: Decimal, feeRate: Decimal, max: Decimal): Decimal =>
  minDecimal(balance.div(feeRate.div(100).plus(1)), max).toDecimalPlaces(
    CARD_DECIMALS,
    Decimal.ROUND_DOWN,
  );
