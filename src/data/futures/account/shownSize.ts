import { findSymbol } from '@/data/markets';
import { toDecimalOrZero } from '@/lib/decimal';
import { formatCoinAmount } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import type { FuturesPosition } from './FuturesPosition';

/**
 * Size of an order or a position, for titles. If `amount` is money, `tradedCoin` is the coin that
 * it buys or sells.
 */
export interface ShownSize {
  readonly amount: string;
  readonly coin: string;
  readonly tradedCoin?: string;
}

/**
 * Returns the size of `volume` contracts in coins. With `isValue`, `volume` is the value of a
 * market order that opens a position. Undefined if the contract or the volume is unknown.
 */
export function toShownSize(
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
  size ? formatCoinAmount(size.amount, size.coin) : '';

/**
 * Returns the size of a separate position, to tell it apart from others on the same side. Undefined
 * for a merged position.
 */
export const separatePositionSize = ({
  symbol,
  mergeSplitMode,
  positionVolume,
}: FuturesPosition) =>
  mergeSplitMode === 'separate' ? toShownSize(symbol, positionVolume) : undefined;

/** Formats "position of 8 SOL". */
export const separatePositionText = (size: ShownSize | undefined) =>
  size && l10nTranslate('trade_positionOf', { sum: sizeText(size) });
