/*
 * Holds what indicators share to label and draw their values: the colours, the style of a label,
 * the legend and the lines. Tips and columns are paired by position, so the tip at index 1 names
 * and colours the column at index 1. The number of tips decides how many columns are used.
 */
import type { Column } from '../candles/CandleSeries';
import type { Colour } from '../config/colour';
import { type TextStyle, textStyleOf } from '../config/textStyleCodec';
import { formatNumberText, type NumberTextOptions } from '../numberText';
import type { Plot } from '../paint/Plot';
import type { CandleIndex, Px } from '../units';
import type { LegendPiece } from './Indicator';

/** Label of a value in the legend, in the colour of its line. */
export interface TipsConfig {
  readonly label: string;
  readonly style: TextStyle;
}

export const INDICATOR_COLOURS = {
  blue: '#2196f3ff',
  red: '#f44336ff',
  green: '#4caf50ff',
  orange: '#ff9800ff',
  purple: '#9c27b0ff',
} as const satisfies Record<string, Colour>;

export const tipsOf = (label: string, color: Colour): TipsConfig => ({
  label,
  style: textStyleOf({ color, fontSize: 10, height: 1 }),
});

/** Returns the labelled values of one candle. Columns without a value are left out. */
export function legendOf(
  tips: readonly TipsConfig[],
  columns: readonly Column[],
  candleIndex: CandleIndex,
  precision: number,
  options: NumberTextOptions = {},
): LegendPiece[] {
  return tips.flatMap(({ label, style }, index) => {
    // A missing column or candle becomes NaN, and is then left out just like a value that could
    // not be calculated yet.
    const value = columns[index]?.[candleIndex] ?? Number.NaN;
    if (Number.isNaN(value)) return [];
    // `options` comes last, so a caller can override `trimZeros`.
    const text = formatNumberText(value, precision, { trimZeros: true, ...options });
    return { label, value: text, style };
  });
}

export function paintIndicatorLines(
  plot: Plot,
  tips: readonly TipsConfig[],
  columns: readonly Column[],
  width: Px,
) {
  tips.forEach(({ style }, index) => {
    // Columns beyond the tips are not painted. RSI relies on this: with 3 periods it has 9
    // columns, but only the first 3 are lines.
    const values = columns[index];
    if (values) plot.line(values, style.color, width);
  });
}
