import { findSymbol } from '@/data/markets';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatSum } from '@/lib/numbers';

/** For titles: how many coins, or how much money for which coin. */
export interface ShownSize {
  readonly amount: string;
  readonly coin: string;
  readonly tradedCoin?: string;
}

/** Of so many contracts, or of the value of an order that opens at market. Undefined where nobody knows. */
export function sizeOf(
  symbol: string,
  volume: string | null,
  isValue = false,
): ShownSize | undefined {
  const contract = findSymbol('future', symbol);
  if (!contract || volume === null) return undefined;
  const { base, quote, multiplier } = contract;
  return isValue
    ? { amount: volume, coin: quote, tradedCoin: base }
    : { amount: toDecimalOrZero(volume).times(multiplier).toFixed(), coin: base };
}

export const sizeText = (size: ShownSize | undefined): string =>
  size ? formatSum(size.amount, size.coin) : '';
