import type { DecimalInput } from '../decimal';
import { formatDecimal } from './formatDecimal';

/** Formats an amount with all its decimals for use in a sentence: "12,400.5 USDT". */
export const formatCoinAmount = (amount: DecimalInput, coin = ''): string =>
  `${formatDecimal(amount, undefined, { trimZeros: true })} ${coin}`.trim();
