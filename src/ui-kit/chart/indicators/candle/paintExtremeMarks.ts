import type { Column } from '../../candles/CandleSeries';
import { formatNumberText } from '../../numberText';
import type { Plot } from '../../paint/Plot';
import { chartLabelHeight, drawTextLabel } from '../../paint/textLabel';
import type { CandleIndex, Px, Value } from '../../units';
import type { CandleIndicatorConfig, PriceMarkConfig } from './candleConfig';

/**
 * Width of the lower left corner, where pages display a button. The lowest price is written to the
 * right of it.
 */
const CORNER_WIDTH: Px = 32;

/**
 * Marks the highest and the lowest visible price. If several candles have reached it, marks the
 * oldest of them.
 */
export function paintExtremeMarks(plot: Plot, { high, low }: CandleIndicatorConfig) {
  const { candles } = plot.scene;
  const highest = extremeOf(plot, candles.high, (value, best) => value > best);
  const lowest = extremeOf(plot, candles.low, (value, best) => value < best);
  if (high.show) paintMark(plot, highest, candles.high, high);
  if (low.show) paintMark(plot, lowest, candles.low, low);
}

type Comparison = (value: Value, best: Value) => boolean;

function extremeOf({ scene }: Plot, values: Column, isBetter: Comparison): CandleIndex {
  const { end, first, time } = scene;
  // Skip the first candle if its middle is beyond the left edge.
  let found = time.xOf(first) < time.left ? first + 1 : first;
  for (let index = found + 1; index < end; index++)
    if (isBetter(values[index] as Value, values[found] as Value)) found = index;
  return found;
}

function paintMark(
  { pane, pen, scene }: Plot,
  index: CandleIndex,
  values: Column,
  { line, spacing, text }: PriceMarkConfig,
) {
  const value = values[index] as Value;
  const y = pane.scale.yOf(value);
  if (!(value > 0 && y >= pane.area.top - 0.001 && y <= pane.area.bottom + 0.001)) return;
  const x = scene.time.xOf(index);
  const direction = x > (pane.area.left + pane.area.right) / 2 ? -1 : 1;
  const end = x + direction * (line.length ?? 0);
  const lineEnd = direction > 0 && values === scene.candles.low ? Math.max(end, CORNER_WIDTH) : end;
  pen.lines(
    [
      [
        { x, y },
        { x: lineEnd, y },
      ],
    ],
    line,
  );
  const { precision } = scene.request;
  const label = formatNumberText(value, precision, { thousands: true, trimZeros: true });
  const anchor = { x: lineEnd + direction * spacing, y: y - chartLabelHeight(text) / 2 };
  drawTextLabel(pen, label, text, { anchor, direction: direction < 0 ? 'rtl' : 'ltr' });
}
