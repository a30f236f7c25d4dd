import { Decimal, minDecimal } from '../decimal';

/** What users type has at most that many. */
export const CARD_DECIMALS = 2;

export interface CardCosts {
  readonly amount: Decimal;
  readonly fee: Decimal;
  /** Of a new card; 0 for one that is topped up. */
  readonly price: Decimal;
  /** What leaves the spot account. */
  readonly total: Decimal;
}

/** What it costs to put an amount onto a card. The rate is in percent, and the price bears no fee. */
export function cardCosts(
  amount: Decimal,
  feeRate: Decimal,
  price: Decimal = new Decimal(0),
): CardCosts {
  const fee = amount.times(feeRate).div(100);
  return { amount, fee, price, total: amount.plus(price).plus(fee) };
}

export interface CardLimits {
  readonly least: Decimal;
  readonly most: Decimal;
}

export type CardCostProblem = 'belowLeast' | 'aboveMost' | 'exceedsBalance';

/** The first thing that stands in the way of paying; null when nothing does. */
export function checkCardCosts(
  { amount, total }: CardCosts,
  { least, most }: CardLimits,
  balance: Decimal,
): CardCostProblem | null {
  if (amount.lt(least)) return 'belowLeast';
  if (amount.gt(most)) return 'aboveMost';
  return total.gt(balance) ? 'exceedsBalance' : null;
}

/** The most that can be put onto a card that is there already. */
export const mostToTopUp = (balance: Decimal, feeRate: Decimal, most: Decimal): Decimal =>
  minDecimal(balance.div(feeRate.div(100).plus(1)), most).toDecimalPlaces(
    CARD_DECIMALS,
    Decimal.ROUND_DOWN,
  );
