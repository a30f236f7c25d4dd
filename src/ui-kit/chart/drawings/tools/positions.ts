import { formatDecimal } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import { withAlpha } from '../../config/colour';
import type { Px, Rect, Value } from '../../units';
import type { Spot } from '../ChartSpace';
import type { Sketch } from '../figure/Sketch';
import { box } from '../figure/traces';
import type { DrawingPoint } from '../types';
import { changeText, writeFigures } from './change';
import { type Tool, toolOf } from './Tool';

/** When it is put on the chart: of the prices in view, and half as much to the stop. */
const FIRST_WAY = 0.2;
const FIRST_WIDTH: Px = 110;

/** 1 where a rising price wins. */
type Direction = 1 | -1;

/** Entry at its left, target and stop at its right edge: one touch is enough to begin with. */
const position = (direction: Direction): Tool =>
  toolOf(3, drawPosition, {
    staysBehind: true,
    spread(entry, space) {
      const { main, request, time } = space.scene;
      const way = direction * FIRST_WAY * (main.scale.range.max - main.scale.range.min);
      const width = Math.max(Math.round(FIRST_WIDTH / time.slot), 1);
      const end = space.timeAt(space.indexOf(entry.time) + width);
      const at = (price: Value) => ({ time: end, price: Number(price.toFixed(request.precision)) });
      return [entry, at(entry.price + way), at(entry.price - way / 2)];
    },
    settle: (points, moved) => keepSides(points, moved, direction),
  });

export const longPosition = position(1);
export const shortPosition = position(-1);

/** The target stays on the side that wins, the stop on the other, both at the same edge. */
function keepSides(points: readonly DrawingPoint[], moved: number, direction: Direction) {
  const [entry, target, stop] = points;
  if (!entry || !target || !stop) return points;
  const { time } = moved === 2 ? stop : target;
  const higher = (price: Value) => Math.max(price, entry.price);
  const lower = (price: Value) => Math.min(price, entry.price);
  const [winning, losing] = direction > 0 ? [higher, lower] : [lower, higher];
  return [entry, { time, price: winning(target.price) }, { time, price: losing(stop.price) }];
}

/** Of the part that can be seen, if there is one. */
function middleInView(from: Px, to: Px, { left, right }: Rect): Px {
  const [start, end] = [Math.max(Math.min(from, to), left), Math.min(Math.max(from, to), right)];
  return start < end ? (start + end) / 2 : (from + to) / 2;
}

function drawPosition(sketch: Sketch, [entry, target, stop]: readonly [Spot, Spot, Spot]) {
  const { longColor, shortColor } = sketch.space.scene.config.setting;
  const middle = middleInView(entry.x, target.x, sketch.space.rect);
  for (const { colour, key, spot } of [
    { spot: target, colour: longColor, key: 'kline_drawTarget' },
    { spot: stop, colour: shortColor, key: 'kline_drawStop' },
  ]) {
    sketch.body(box(entry, spot), withAlpha(colour, 0.2), { colour, width: 1 });
    const isAbove = spot.y < entry.y;
    const lines = [
      `${l10nTranslate(key)} ${sketch.space.priceText(spot.price)}`,
      changeText(entry.price, spot.price, sketch.space),
    ];
    const at = { x: middle, y: spot.y + (isAbove ? -3 : 3) };
    writeFigures(sketch, lines, at, { x: 0.5, y: isAbove ? 1 : 0 });
  }
  sketch.line([entry, { x: target.x, y: entry.y }]);
  const ratio = Math.abs((target.price - entry.price) / (stop.price - entry.price));
  const lines = [
    `${l10nTranslate('kline_drawEntry')} ${sketch.space.priceText(entry.price)}`,
    `${l10nTranslate('kline_drawRatio')} ${Number.isFinite(ratio) ? formatDecimal(ratio, 2, { mode: 'round' }) : '--'}`,
  ];
  writeFigures(sketch, lines, { x: middle, y: entry.y }, { x: 0.5, y: 0.5 });
}
