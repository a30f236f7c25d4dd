import { type Decimal, maxDecimal } from '../decimal';

/** In percent. The exchange accepts only whole numbers. */
export const MAX_TARGET_RATIO = 400;
export const MAX_PROFIT_SHARE = 30;

/**
 * Decimals of the USDT amounts of a copy: the initial amount, and what the user adds or takes out
 * later.
 */
export const COPY_AMOUNT_DECIMALS = 6;

export interface AmountRange {
  readonly least: Decimal;
  readonly most: Decimal;
}

/**
 * Returns the allowed range for the initial amount of a copy. A lead trader can require a higher
 * minimum than the exchange.
 */
export const initialAmountRange = ({ least, most }: AmountRange, wanted: Decimal): AmountRange => ({
  least: maxDecimal(least, wanted),
  most,
});

export const isInRange = (amount: Decimal, { least, most }: AmountRange): boolean =>
  amount.gte(least) && amount.lte(most);

/**
 * Stands for all symbols. In a copy, these are the symbols that the lead trader offers; in the lead
 * trader's own settings, all USDT contracts.
 */
export const ALL_PAIRS = 'ALL';
