import { findSymbol } from '@/data/markets';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatSum } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import type { FuturesPosition } from './FuturesPosition';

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

/** Of a position beside which others of the same side may lie: by its size it is told from them. */
export const separateSize = ({ symbol, mergeSplitMode, positionVolume }: FuturesPosition) =>
  mergeSplitMode === 'separate' ? sizeOf(symbol, positionVolume) : undefined;

/** "position of 8 SOL" */
export const separateText = (size: ShownSize | undefined) =>
  size && l10nTranslate('trade_positionOf', { sum: sizeText(size) });
