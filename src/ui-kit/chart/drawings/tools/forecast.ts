import { l10nTranslate } from '@/texts';
import { candleTimeText, closeTimeOf } from '../../candles/TimeBar';
import type { Scene } from '../../scene/Scene';
import type { CandleIndex } from '../../units';
import { circle } from '../figure/traces';
import type { DrawingPoint } from '../types';
import { changeText, writeFigures } from './change';
import { toolOf } from './Tool';

type Outcome = 'reached' | 'missed' | 'open';

/**
 * Whether the price came there between the two times. Unknown while those candles aren't held, or
 * when both times lie in the same.
 */
export function outcomeOf(
  from: DrawingPoint,
  expected: DrawingPoint,
  { market, now, request }: Pick<Scene, 'market' | 'now' | 'request'>,
): Outcome | null {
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
  if (now < closeTimeOf(expected.time, request.timeBar)) return 'open';
  return first > 0 && first < end ? 'missed' : null;
}

const OUTCOME_TEXTS: Readonly<Record<Outcome, string>> = {
  reached: 'kline_drawReached',
  missed: 'kline_drawMissed',
  open: 'kline_drawExpected',
};

/** A price expected at a time. */
export const forecast = toolOf(
  2,
  (sketch, [from, expected]) => {
    const { scene } = sketch.space;
    const { longColor, shortColor } = scene.config.setting;
    const outcome = outcomeOf(from, expected, scene);
    sketch.arrow(from, expected, { dashes: [5, 3] });
    sketch.body(circle(from, 3), sketch.colour);
    const isAbove = expected.y < from.y;
    const at = { x: expected.x, y: expected.y + (isAbove ? -6 : 6) };
    const time = candleTimeText(expected.time, scene.request.timeBar);
    const lines = [
      ...(outcome ? [l10nTranslate(OUTCOME_TEXTS[outcome])] : []),
      `${sketch.space.priceText(expected.price)} · ${time}`,
      changeText(from.price, expected.price, sketch.space),
    ];
    const border = { reached: longColor, missed: shortColor, open: undefined }[outcome ?? 'open'];
    writeFigures(sketch, lines, at, { x: 0.5, y: isAbove ? 1 : 0 }, border);
  },
  { staysBehind: true },
);
