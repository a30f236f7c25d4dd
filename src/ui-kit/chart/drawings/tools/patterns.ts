import { formatDecimal } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import type { Spot } from '../ChartCoordinates';
import { BOLD_TEXT } from '../figure/labels';
import type { Sketch } from '../figure/Sketch';
import { lineThrough } from '../figure/traces';
import type { Tool } from './Tool';

/** Adds the name of a point: above a peak, below a valley. */
function writeName(sketch: Sketch, spots: readonly Spot[], index: number, text: string) {
  const spot = spots[index];
  const neighbour = spots[index - 1] ?? spots[index + 1];
  if (!spot || text === '') return;
  const isPeak = !neighbour || spot.y < neighbour.y;
  const place = { x: spot.x, y: spot.y + (isPeak ? -6 : 6) };
  const look = { style: BOLD_TEXT, colour: sketch.colour };
  sketch.write(text, place, { x: 0.5, y: isPeak ? 1 : 0 }, look);
}

/** Creates a tool that connects named points. */
const pattern = (names: readonly string[], drawBehind?: Tool['draw']): Tool => ({
  points: names.length,
  growsByPoint: true,
  draw(sketch, spots) {
    drawBehind?.(sketch, spots);
    sketch.line(spots);
    for (const [index, text] of names.entries()) writeName(sketch, spots, index, text);
  },
});

export const elliottImpulseWave = pattern(['0', '1', '2', '3', '4', '5']);
export const elliottTriangleWave = pattern(['0', 'A', 'B', 'C', 'D', 'E']);
export const elliottCorrection = pattern(['0', 'A', 'B', 'C']);

const heightOf = (from: Spot, to: Spot) => Math.abs(to.price - from.price);

function writeRatio(sketch: Sketch, from: Spot, to: Spot, ratio: number) {
  sketch.dashed([from, to]);
  const at = { x: (from.x + to.x) / 2, y: (from.y + to.y) / 2 };
  const look = { background: sketch.colour, colour: sketch.contrastColour };
  if (Number.isFinite(ratio))
    sketch.write(formatDecimal(ratio, 3, { mode: 'round' }), at, { x: 0.5, y: 0.5 }, look);
}

/** Adds the height of each leg, as a fraction of the one before it. */
function writeRatios(sketch: Sketch, spots: readonly Spot[]) {
  for (const [index, from] of spots.entries()) {
    const [turn, to] = [spots[index + 1], spots[index + 2]];
    if (turn && to) writeRatio(sketch, from, to, heightOf(turn, to) / heightOf(from, turn));
  }
}

function fillWings(sketch: Sketch, spots: readonly Spot[], starts: readonly number[]) {
  for (const start of starts) {
    const wing = spots.slice(start, start + 3);
    if (wing.length === 3) sketch.tint(lineThrough(wing), 0.15);
  }
}

export const abcdPattern = pattern(['A', 'B', 'C', 'D'], writeRatios);

export const xabcdPattern = pattern(['X', 'A', 'B', 'C', 'D'], (sketch, spots) => {
  fillWings(sketch, spots, [0, 2]);
  writeRatios(sketch, spots);
  const [x, a, , , d] = spots;
  if (x && a && d) writeRatio(sketch, x, d, heightOf(a, d) / heightOf(x, a));
});

/** Adds the line under the shoulders, from the first to the last point of the drawing. */
function drawNeckline(sketch: Sketch, spots: readonly Spot[]) {
  const [first, , left, , right, , last] = spots;
  if (!first || !left || !right || left.x === right.x) return;
  const yAt = (x: number) => left.y + ((right.y - left.y) * (x - left.x)) / (right.x - left.x);
  const ends = [first.x, (last ?? right).x];
  sketch.dashed(ends.map((x) => ({ x, y: yAt(x) })));
}

export const headAndShoulders: Tool = {
  points: 7,
  growsByPoint: true,
  draw(sketch, spots) {
    fillWings(sketch, spots, [0, 2, 4]);
    drawNeckline(sketch, spots);
    sketch.line(spots);
    const names = [
      '',
      'kline_drawLeftShoulder',
      '',
      'kline_drawHead',
      '',
      'kline_drawRightShoulder',
    ];
    for (const [index, key] of names.entries())
      writeName(sketch, spots, index, key && l10nTranslate(key));
  },
};
