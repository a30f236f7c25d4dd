import { countdownParts } from '@/lib/dates';
import { l10nTranslate } from '@/texts';
import { formatNumberText } from '../../numberText';
import type { Millis, Point, Value } from '../../units';
import type { ChartCoordinates, Spot } from '../ChartCoordinates';
import type { Sketch } from '../figure/Sketch';

const signed = (value: number, text: string) => (value > 0 ? `+${text}` : text);

const percentText = (from: Value, to: Value): string => {
  const percent = ((to - from) / from) * 100;
  return signed(percent, formatNumberText(percent, 2, { suffix: '%' }));
};

/** Formats a price change: `+120.50 (+1.23%)`. */
export function priceChangeText(from: Value, to: Value, coordinates: ChartCoordinates): string {
  const change = to - from;
  return `${signed(change, coordinates.priceText(change))} (${percentText(from, to)})`;
}

/** Formats a duration by its two largest units: `2D 5h` or `5h 15m`. */
function durationText(time: Millis): string {
  const { days, hours, minutes } = countdownParts(Math.abs(time));
  const parts = [
    [days, 'kline_day'],
    [hours, 'kline_hour'],
    [minutes, 'kline_min'],
  ] as const;
  const first = Math.max(
    parts.findIndex(([count]) => count > 0),
    0,
  );
  const largest = parts
    .slice(first, first + 2)
    .filter(([count], index) => index === 0 || count > 0);
  return largest.map(([count, unit]) => `${count}${l10nTranslate(unit)}`).join(' ');
}

/** Returns the differences between two points as texts: price, number of candles, and time. */
export const differenceTexts = (from: Spot, to: Spot, coordinates: ChartCoordinates): string[] => [
  priceChangeText(from.price, to.price, coordinates),
  l10nTranslate('kline_drawSpan', {
    count: to.index - from.index,
    time: durationText(to.time - from.time),
  }),
];

/** Adds text in a box that looks like the tooltip of the crosshair. */
export function writeInfoBox(
  sketch: Sketch,
  lines: readonly string[],
  at: Point,
  align: Point,
  border = sketch.coordinates.scene.config.tooltip.borderColor,
) {
  const { background } = sketch.coordinates.scene.config.tooltip;
  sketch.write(lines, at, align, { background, border, padding: 5, staysInView: true });
}
