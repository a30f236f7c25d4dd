import { l10nTranslate } from '@/texts';
import { candleTimeText, closeTimeOf } from '../../candles/TimeBar';
import type { Scene } from '../../scene/Scene';
import type { Spot } from '../ChartSpace';
import { circle } from '../figure/traces';
import { changeText, writeFigures } from './change';
import { toolOf } from './Tool';

type Outcome = 'reached' | 'missed' | 'open';

/** Whether the price came there between the two times; unknown while those candles aren't held. */
export function outcomeOf(from: Spot, expected: Spot, { candles, now, request }: Scene) {
  if (from.index < 0) return null;
  const rises = expected.price >= from.price;
  const last = Math.min(expected.index, candles.length - 1);
  for (let index = from.index + 1; index <= last; index++) {
    const reached = rises
      ? (candles.high[index] ?? 0) >= expected.price
      : (candles.low[index] ?? 0) <= expected.price;
    if (reached) return 'reached' satisfies Outcome;
  }
  const isOver = now >= closeTimeOf(expected.time, request.timeBar);
  return (isOver ? 'missed' : 'open') satisfies Outcome;
}

const OUTCOME_TEXTS: Readonly<Record<Outcome, string>> = {
  reached: 'kline_drawReached',
  missed: 'kline_drawMissed',
  open: 'kline_drawExpected',
};

/** A price expected at a time. */
export const forecast = toolOf(2, (sketch, [from, expected]) => {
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
});
