/** Whole percent, as the exchange takes them. */
export const MOST_TARGET_RATIO = 400;
export const MOST_PROFIT_SHARE = 30;

/** Of what a copy is started with, in USDT. */
export const COPY_AMOUNT_DECIMALS = 6;

/** Stands for every symbol that the lead trader leads. */
export const ALL_PAIRS = 'ALL';
