/*
 * Turns one candle into rows of a label and a formatted value, and paints them as two columns in a
 * box over the main pane. The rows come first, because their texts decide the width of the box and
 * their number its height. The box is drawn before the texts, since its background would cover
 * them. Nothing is painted if the tooltip is switched off or no candle has the index.
 */
import { l10nTranslate } from '@/texts';
import {
  candleChange,
  candleChangeRate,
  candleRange,
  candleRangeRate,
} from '../candles/CandleModel';
import { candleTimeText } from '../candles/TimeBar';
import type { Colour } from '../config/colour';
import { formatNumberText, formatPercentText } from '../numberText';
import type { Scene } from '../scene/Scene';
import type { CandleIndex, Px } from '../units';
import type { Pen } from './Pen';
import { drawBox, lineHeight, measureLabelText, writeLine } from './textLabel';

interface TooltipRow {
  readonly label: string;
  readonly value: string;
  /** Colour of the value. Defaults to the text colour of the tooltip. */
  readonly colour?: Colour;
}

/** Returns all data of one candle. */
function buildTooltipRows(scene: Scene, index: CandleIndex): TooltipRow[] {
  const candle = scene.candles.models[index];
  // Undefined for the oldest candle, so `range` below needs its second case.
  const previous = scene.candles.models[index - 1];
  if (!candle) return [];
  const { longColor, shortColor } = scene.config.setting;
  const { precision, timeBar } = scene.request;
  const number = (value: Parameters<typeof formatNumberText>[0]) =>
    formatNumberText(value, precision, { trimZeros: true, thousands: true });
  const change = candleChange(candle);
  // A change of exactly zero gets `longColor`.
  const colour = change.lt(0) ? shortColor : longColor;
  const range = previous
    ? formatPercentText(candleRangeRate(candle, previous))
    : formatNumberText(candleRange(candle), precision, { trimZeros: true });
  return [
    { label: l10nTranslate('kline_tooltipTime'), value: candleTimeText(candle.time, timeBar) },
    { label: l10nTranslate('kline_tooltipOpen'), value: number(candle.open) },
    { label: l10nTranslate('kline_tooltipHigh'), value: number(candle.high) },
    { label: l10nTranslate('kline_tooltipLow'), value: number(candle.low) },
    { label: l10nTranslate('kline_tooltipClose'), value: number(candle.close) },
    { label: l10nTranslate('kline_tooltipAmount'), value: number(candle.volume) },
    { label: l10nTranslate('kline_tooltipChg'), value: number(change), colour },
    {
      label: l10nTranslate('kline_tooltipChgRate'),
      value: formatPercentText(candleChangeRate(candle)),
      colour,
    },
    { label: l10nTranslate('kline_tooltipRange'), value: range, colour },
  ];
}

const LABEL_GAP: Px = 10;

/** Paints a box with the data of a candle, on the side away from the finger. */
export function paintTooltip(pen: Pen, scene: Scene, index: CandleIndex, fingerX: Px) {
  const { background, borderColor, margin, padding, radius, show, style } = scene.config.tooltip;
  const rows = show ? buildTooltipRows(scene, index) : [];
  // Has to come before the widths are measured: `Math.max` of no texts is -Infinity.
  if (rows.length === 0) return;
  const maxWidthOf = (texts: string[]) =>
    Math.max(...texts.map((text) => measureLabelText(pen, text, style)));
  const labelWidth = maxWidthOf(rows.map(({ label }) => label));
  const width =
    padding.left +
    labelWidth +
    LABEL_GAP +
    maxWidthOf(rows.map(({ value }) => value)) +
    padding.right;
  const rowHeight = lineHeight(style);
  const { area, rect } = scene.main;
  const rightPosition = rect.right - margin.right - width;
  // The box goes left once the finger is past the middle, or earlier if a wide box on the right
  // would reach it. In a pane from 0 to 300 with a margin of 10, a box of 160 would start at 130,
  // so a finger at 140 already moves it.
  const isLeft = fingerX > Math.min((area.left + area.right) / 2, rightPosition);
  const left = isLeft ? rect.left + margin.left : rightPosition;
  // `area.top` includes the padding and any rows reserved for the legend. Taking off the padding
  // leaves the box just below those rows.
  const top = area.top - scene.config.setting.mainPadding.top + margin.top;
  const bottom = top + padding.top + rows.length * rowHeight + padding.bottom;
  const border = { color: borderColor, width: 1, style: 'solid' } as const;
  const box = { left, top, right: left + width, bottom };
  drawBox(pen, box, { background, border, borderRadius: radius });
  // Rows without a `colour` pass undefined, so `writeLine` uses the colour of the style.
  rows.forEach(({ colour, label, value }, index) => {
    const y = top + padding.top + index * rowHeight;
    writeLine(pen, label, { x: left + padding.left, y }, style);
    const x = box.right - padding.right - measureLabelText(pen, value, style);
    writeLine(pen, value, { x, y }, style, colour);
  });
}
