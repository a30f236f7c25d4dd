/*
 * Draws an arrow from a point to an expected price, and labels it with the outcome so far. The
 * outcome comes from comparing the highs or lows of the loaded candles with that price, and then
 * the clock with the end of the forecast. It selects both the first line of the label and the
 * border of its box.
 */
import { l10nTranslate } from '@/texts';
import { candleTimeText, closeTimeOf } from '../../candles/TimeBar';
import type { Scene } from '../../scene/Scene';
import type { CandleIndex } from '../../units';
import { circle } from '../figure/traces';
import type { DrawingPoint } from '../types';
import { priceChangeText, writeInfoBox } from './infoBox';
import { defineTool } from './ToolDefinition';

type ForecastOutcome = 'reached' | 'missed' | 'open';

/**
 * Returns whether the price was reached between the two times. Returns null if those candles aren't
 * loaded, or if both times are in the same candle.
 */
export function forecastOutcomeOf(
  from: DrawingPoint,
  expected: DrawingPoint,
  { market, now, request }: Pick<Scene, 'market' | 'now' | 'request'>,
): ForecastOutcome | null {
  // Adding 1 skips the candle that opens at the given time. From candle 20 to 30, this checks
  // candles 21 to 30: the starting candle is left out, and the one at the end is included.
  const [first, end] = [from, expected].map(({ time }) => market.firstAtOrAfter(time + 1)) as [
    CandleIndex,
    CandleIndex,
  ];
  const rises = expected.price >= from.price;
  for (let index = first; index < end; index++) {
    const reached = rises
      ? (market.high[index] ?? 0) >= expected.price
      : (market.low[index] ?? 0) <= expected.price;
    if (reached) return 'reached';
  }
  // Comes after the loop, so that a price reached early counts even if the end is still ahead.
  if (now < closeTimeOf(expected.time, request.timeBar)) return 'open';
  // If `first` is 0, the start lies before the loaded candles, and some that matter may be absent.
  // An empty range has nothing to judge either.
  return first > 0 && first < end ? 'missed' : null;
}

const OUTCOME_TEXTS: Readonly<Record<ForecastOutcome, string>> = {
  reached: 'kline_drawReached',
  missed: 'kline_drawMissed',
  open: 'kline_drawExpected',
};

/** Arrow to a price that the user expects at a certain time. */
export const forecast = defineTool(
  2,
  (sketch, [from, expected]) => {
    const { scene } = sketch.coordinates;
    const { longColor, shortColor } = scene.config.setting;
    const outcome = forecastOutcomeOf(from, expected, scene);
    sketch.arrow(from, expected, { dashes: [5, 3] });
    sketch.body(circle(from, 3), sketch.colour);
    const isAbove = expected.y < from.y;
    const at = { x: expected.x, y: expected.y + (isAbove ? -6 : 6) };
    const time = candleTimeText(expected.time, scene.request.timeBar);
    const lines = [
      ...(outcome ? [l10nTranslate(OUTCOME_TEXTS[outcome])] : []),
      `${sketch.coordinates.priceText(expected.price)} · ${time}`,
      priceChangeText(from.price, expected.price, sketch.coordinates),
    ];
    // Without an outcome, the border is undefined as for an open forecast, so `writeInfoBox` uses
    // its default colour.
    const border = { reached: longColor, missed: shortColor, open: undefined }[outcome ?? 'open'];
    writeInfoBox(sketch, lines, at, { x: 0.5, y: isAbove ? 1 : 0 }, border);
  },
  { dependsOnScroll: true },
);
