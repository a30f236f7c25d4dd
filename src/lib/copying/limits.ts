import { type Decimal, maxDecimal } from '../decimal';

/** Whole percent, as the exchange takes them. */
export const MOST_TARGET_RATIO = 400;
export const MOST_PROFIT_SHARE = 30;

/** Of what a copy is started with, in USDT. */
export const COPY_AMOUNT_DECIMALS = 6;

export interface AmountRange {
  readonly least: Decimal;
  readonly most: Decimal;
}

/** With how much a copy can begin: a lead trader may want more than the exchange does. */
export const startRange = ({ least, most }: AmountRange, wanted: Decimal): AmountRange => ({
  least: maxDecimal(least, wanted),
  most,
});

export const isInRange = (amount: Decimal, { least, most }: AmountRange): boolean =>
  amount.gte(least) && amount.lte(most);

/** Stands for every symbol that the lead trader leads. */
export const ALL_PAIRS = 'ALL';
