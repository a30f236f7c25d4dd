/*
 * Lists what a tooltip says about one candle, as translated labels with values that are already
 * formatted. Prices and volume use the precision of the request, the time uses its interval, and
 * the change, its rate and the range share one colour. The order of the array is the order of the
 * rows.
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
import type { CandleIndex } from '../units';

export interface TooltipRow {
  readonly label: string;
  readonly value: string;
  /** Of the value; the others are written in the colour of the box. */
  readonly colour?: Colour;
}

/** All there is to say of one candle. */
export function buildTooltipRows(scene: Scene, at: CandleIndex): TooltipRow[] {
  // An index outside the loaded candles gives undefined here, and so an empty list.
  const candle = scene.candles.models[at];
  const previous = scene.candles.models[at - 1];
  if (!candle) return [];
  const { longColor, shortColor } = scene.config.setting;
  const { precision, timeBar } = scene.request;
  const number = (value: Parameters<typeof formatNumberText>[0]) =>
    formatNumberText(value, precision, { trimZeros: true, thousands: true });
  const change = candleChange(candle);
  // Only a fall gets `shortColor`; an unchanged price counts as a rise.
  const colour = change.lt(0) ? shortColor : longColor;
  // The rate is relative to the candle before. The oldest candle has none, so its range is shown
  // as a price difference.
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
