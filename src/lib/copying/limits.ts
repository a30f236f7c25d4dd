import { type Decimal, maxDecimal } from '../decimal';

/** Maximum take profit and stop loss of a copy, in whole percent of a position's margin. */
export const MAX_TARGET_RATIO = 400;
/** Maximum share of the profits that a lead trader can claim, in whole percent. */
export const MAX_PROFIT_SHARE = 30;

/**
 * Decimals of the USDT amounts of a copy: the initial amount, and what the user adds or takes out
 * later.
 */
export const COPY_AMOUNT_DECIMALS = 6;

export interface AmountRange {
  readonly min: Decimal;
  readonly max: Decimal;
}

/**
 * Returns the allowed range for the initial amount of a copy. A lead trader can require a higher
 * minimum than the exchange.
 */
export const initialAmountRange = ({ min, max }: AmountRange, leaderMin: Decimal): AmountRange => ({
  min: maxDecimal(min, leaderMin),
  max,
});

export const isInRange = (amount: Decimal, { min, max }: AmountRange): boolean =>
  amount.gte(min) && amount.lte(max);

/**
 * Stands for all symbols. In a copy, these are the symbols that the lead trader offers; in the lead
 * trader's own settings, all USDT contracts.
 */
export const ALL_PAIRS = 'ALL';
