import { formatDecimal } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import { withAlpha } from '../../config/colour';
import type { Px, Rect, Value } from '../../units';
import type { Spot } from '../ChartCoordinates';
import type { Sketch } from '../figure/Sketch';
import { box } from '../figure/traces';
import type { DrawingPoint } from '../types';
import { priceChangeText, writeInfoBox } from './infoBox';
import { defineTool, type ToolDefinition } from './ToolDefinition';

/**
 * Initial distance of the target from the entry price, as a fraction of the visible price range.
 * The stop is half as far away.
 */
const INITIAL_DISTANCE = 0.2;
const INITIAL_WIDTH: Px = 110;

/** 1 if the position profits from rising prices, -1 if from falling ones. */
type Direction = 1 | -1;

/**
 * Creates the tool for a long or short position. One touch sets all three points: the entry at the
 * left edge, target and stop at the right one.
 */
const createPositionTool = (direction: Direction): ToolDefinition =>
  defineTool(3, drawPosition, {
    dependsOnScroll: true,
    completePoints(entry, coordinates) {
      const { main, request, time } = coordinates.scene;
      const distance = direction * INITIAL_DISTANCE * (main.scale.range.max - main.scale.range.min);
      const width = Math.max(Math.round(INITIAL_WIDTH / time.slot), 1);
      const end = coordinates.timeAt(coordinates.indexOf(entry.time) + width);
      const pointAt = (price: Value) => ({
        time: end,
        price: Number(price.toFixed(request.precision)),
      });
      return [entry, pointAt(entry.price + distance), pointAt(entry.price - distance / 2)];
    },
    adjustPoints: (points, movedIndex) => keepSides(points, movedIndex, direction),
  });

export const longPosition = createPositionTool(1);
export const shortPosition = createPositionTool(-1);

/**
 * Returns the points with the target on the winning side of the entry price, the stop on the losing
 * side, and both with the same time.
 */
function keepSides(points: readonly DrawingPoint[], movedIndex: number, direction: Direction) {
  const [entry, target, stop] = points;
  if (!entry || !target || !stop) return points;
  const { time } = points[movedIndex] === stop ? stop : target;
  const higher = (price: Value) => Math.max(price, entry.price);
  const lower = (price: Value) => Math.min(price, entry.price);
  const [winning, losing] = direction > 0 ? [higher, lower] : [lower, higher];
  return [entry, { time, price: winning(target.price) }, { time, price: losing(stop.price) }];
}

/** Returns the middle of the visible part, or of the whole position if it is out of view. */
function middleInView(from: Px, to: Px, { left, right }: Rect): Px {
  const [start, end] = [Math.max(Math.min(from, to), left), Math.min(Math.max(from, to), right)];
  return start < end ? (start + end) / 2 : (from + to) / 2;
}

function drawPosition(sketch: Sketch, [entry, target, stop]: readonly [Spot, Spot, Spot]) {
  const { longColor, shortColor } = sketch.coordinates.scene.config.setting;
  const middle = middleInView(entry.x, target.x, sketch.coordinates.rect);
  for (const { colour, key, spot } of [
    { spot: target, colour: longColor, key: 'kline_drawTarget' },
    { spot: stop, colour: shortColor, key: 'kline_drawStop' },
  ]) {
    sketch.body(box(entry, spot), withAlpha(colour, 0.2), { colour, width: 1 });
    const isAbove = spot.y < entry.y;
    const lines = [
      `${l10nTranslate(key)} ${sketch.coordinates.priceText(spot.price)}`,
      priceChangeText(entry.price, spot.price, sketch.coordinates),
    ];
    const at = { x: middle, y: spot.y + (isAbove ? -3 : 3) };
    writeInfoBox(sketch, lines, at, { x: 0.5, y: isAbove ? 1 : 0 });
  }
  sketch.line([entry, { x: target.x, y: entry.y }]);
  const ratio = Math.abs((target.price - entry.price) / (stop.price - entry.price));
  const lines = [
    `${l10nTranslate('kline_drawEntry')} ${sketch.coordinates.priceText(entry.price)}`,
    `${l10nTranslate('kline_drawRatio')} ${Number.isFinite(ratio) ? formatDecimal(ratio, 2, { mode: 'round' }) : '--'}`,
  ];
  writeInfoBox(sketch, lines, { x: middle, y: entry.y }, { x: 0.5, y: 0.5 });
}
