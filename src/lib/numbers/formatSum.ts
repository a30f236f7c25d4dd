import type { DecimalInput } from '../decimal';
import { formatDecimal } from './formatDecimal';

/** For sentences, with all its decimals: "12,400.5 USDT". */
export const formatSum = (amount: DecimalInput, coin = ''): string =>
  `${formatDecimal(amount, undefined, { trimZeros: true })} ${coin}`.trim();
