/*
 * Draws patterns from points set one after another: a line through them, names beside them and,
 * for some patterns, filled triangles, ratios or a neckline. A shared factory builds the tools
 * that name their points; its optional callback draws before the line. A drawing can have fewer
 * points than the pattern needs, so parts whose points are missing are skipped.
 */
import { formatDecimal } from '@/lib/numbers';
import { l10nTranslate } from '@/texts';
import type { Spot } from '../ChartCoordinates';
import { BOLD_TEXT } from '../figure/labels';
import type { Sketch } from '../figure/Sketch';
import { lineThrough } from '../figure/traces';
import type { ToolDefinition } from './ToolDefinition';

/** Adds the name of a point: above a peak, below a valley. */
function writeName(sketch: Sketch, spots: readonly Spot[], index: number, text: string) {
  const spot = spots[index];
  // Compares with the previous point, or with the next one for the first point. Screen y grows
  // downwards, so a smaller y means a peak. A lone point counts as a peak, one level with its
  // neighbour as a valley.
  const neighbour = spots[index - 1] ?? spots[index + 1];
  if (!spot || text === '') return;
  const isPeak = !neighbour || spot.y < neighbour.y;
  const place = { x: spot.x, y: spot.y + (isPeak ? -6 : 6) };
  const labelStyle = { textStyle: BOLD_TEXT, colour: sketch.colour };
  sketch.write(text, place, { x: 0.5, y: isPeak ? 1 : 0 }, labelStyle);
}

/** Creates a tool that connects named points. */
const createPatternTool = (
  names: readonly string[],
  drawBehind?: ToolDefinition['draw'],
): ToolDefinition => ({
  points: names.length,
  growsByPoint: true,
  draw(sketch, spots) {
    drawBehind?.(sketch, spots);
    sketch.line(spots);
    for (const [index, text] of names.entries()) writeName(sketch, spots, index, text);
  },
});

export const elliottImpulseWave = createPatternTool(['0', '1', '2', '3', '4', '5']);
export const elliottTriangleWave = createPatternTool(['0', 'A', 'B', 'C', 'D', 'E']);
export const elliottCorrection = createPatternTool(['0', 'A', 'B', 'C']);

const heightOf = (from: Spot, to: Spot) => Math.abs(to.price - from.price);

function writeRatio(sketch: Sketch, from: Spot, to: Spot, ratio: number) {
  sketch.dashed([from, to]);
  const at = { x: (from.x + to.x) / 2, y: (from.y + to.y) / 2 };
  const labelStyle = { background: sketch.colour, colour: sketch.contrastColour };
  // If the earlier leg has no height, the division gives Infinity or NaN. The dashed line stays,
  // but without a label.
  if (Number.isFinite(ratio))
    sketch.write(formatDecimal(ratio, 3, { mode: 'round' }), at, { x: 0.5, y: 0.5 }, labelStyle);
}

/** Adds the height of each leg, as a fraction of the one before it. */
function writeRatios(sketch: Sketch, spots: readonly Spot[]) {
  for (const [index, from] of spots.entries()) {
    const [turn, to] = [spots[index + 1], spots[index + 2]];
    // With prices 100, 160 and 130, the legs are 60 and 30 high, so the ratio is 0.5.
    if (turn && to) writeRatio(sketch, from, to, heightOf(turn, to) / heightOf(from, turn));
  }
}

/** Fills triangles between three consecutive points. They begin at the indexes in `starts`. */
function fillTriangles(sketch: Sketch, spots: readonly Spot[], starts: readonly number[]) {
  for (const start of starts) {
    const corners = spots.slice(start, start + 3);
    if (corners.length === 3) sketch.tint(lineThrough(corners), 0.15);
  }
}

export const abcdPattern = createPatternTool(['A', 'B', 'C', 'D'], writeRatios);

export const xabcdPattern = createPatternTool(['X', 'A', 'B', 'C', 'D'], (sketch, spots) => {
  fillTriangles(sketch, spots, [0, 2]);
  writeRatios(sketch, spots);
  const [x, a, , , d] = spots;
  // Measures the way from A to D against the first leg: with X at 100, A at 200 and D at 120, 80 /
  // 100 gives 0.8.
  if (x && a && d) writeRatio(sketch, x, d, heightOf(a, d) / heightOf(x, a));
});

/** Adds the line under the shoulders, from the first to the last point of the drawing. */
function drawNeckline(sketch: Sketch, spots: readonly Spot[]) {
  const [first, , left, , right, , last] = spots;
  // With both at the same x, the slope in `yAt` would divide by zero.
  if (!first || !left || !right || left.x === right.x) return;
  const yAt = (x: number) => left.y + ((right.y - left.y) * (x - left.x)) / (right.x - left.x);
  // Until the seventh point is set, the line ends at `right`.
  const ends = [first.x, (last ?? right).x];
  sketch.dashed(ends.map((x) => ({ x, y: yAt(x) })));
}

export const headAndShoulders: ToolDefinition = {
  points: 7,
  growsByPoint: true,
  draw(sketch, spots) {
    fillTriangles(sketch, spots, [0, 2, 4]);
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
    // The seventh point has no entry here, so it gets no name.
    for (const [index, key] of names.entries())
      writeName(sketch, spots, index, key && l10nTranslate(key));
  },
};
