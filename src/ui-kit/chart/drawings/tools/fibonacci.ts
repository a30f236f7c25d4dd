import type { Colour } from '../../config/colour';
import type { Millis, Point, Px, Value } from '../../units';
import type { Sketch } from '../figure/Sketch';
import { circle, lineThrough } from '../figure/traces';
import { defineTool } from './Tool';

/** Minimum distance between two labels. Closer ones would be illegible. */
const LEAST_ROW: Px = 11;
const THIN: Px = 1;
/** Width of a character, with some space. */
const LETTER: Px = 7;
const ZONES = [0, 1, 2, 3, 5, 8, 13, 21, 34, 55, 89, 144, 233, 377, 610, 987];

/**
 * Returns the levels. Each has its own colour, unless the user has chosen one for the whole
 * drawing.
 */
function levelsOf({ colour, params, space }: Sketch): { rate: number; colour: Colour }[] {
  const { fibColors, fibRates } = params;
  const isUsual = colour === space.scene.config.draw.drawLine.paint.color;
  return fibRates.map((rate, at) => ({
    rate,
    colour: (isUsual && fibColors[at % fibColors.length]) || colour,
  }));
}

const between = (from: number, to: number, rate: number) => from + (to - from) * rate;

interface Level {
  readonly ends: readonly [Point, Point];
  readonly price: Value;
  /** Position of the price label, and the part of the label that is placed there (see `Label`). */
  readonly at: Point;
  readonly hold: Point;
}

/** Draws a line with its price for each level, and fills the areas between the lines. */
function drawLevels(sketch: Sketch, levelOf: (rate: number) => Level) {
  let before: Level | null = null;
  const write = levelWriter(sketch);
  for (const { colour, rate } of levelsOf(sketch)) {
    const level = levelOf(rate);
    const { at, ends, hold, price } = level;
    const band = before && lineThrough([...ends, before.ends[1], before.ends[0]]);
    if (band) sketch.tint(band, sketch.params.fibBgOpacity, colour);
    sketch.line(ends, { colour, width: THIN });
    write(rate, price, at, hold);
    before = level;
  }
}

/**
 * Returns a function that writes the label of a level, unless it would overlap the previous one.
 */
function levelWriter(sketch: Sketch) {
  let written = Number.NaN;
  return (rate: number, price: Value, at: Point, hold: Point) => {
    if (Math.abs(at.y - written) < LEAST_ROW) return;
    sketch.write(`${rate} (${sketch.space.priceText(price)})`, at, hold, { padding: 0 });
    written = at.y;
  };
}

/**
 * Returns the line of a level. It ends at the right edge of the chart, because levels are about the
 * prices after the move.
 */
const levelLine =
  ({ space }: Sketch, left: Px, [none, whole]: readonly [Value, Value]) =>
  (rate: number): Level => {
    const price = between(none, whole, rate);
    const start = { x: left, y: space.yOf(price) };
    const end = { x: Math.max(left, space.rect.right), y: start.y };
    return { ends: [start, end], price, at: { x: Math.max(left, 0), y: start.y }, hold: ABOVE };
  };

const ABOVE = { x: 0, y: 1 };

/**
 * Levels by which a move from the first to the second point is reversed: 0 at its end, 1 at its
 * start.
 */
export const fibRetracement = defineTool(
  2,
  (sketch, [from, to]) => {
    sketch.dashed([from, to]);
    drawLevels(sketch, levelLine(sketch, Math.min(from.x, to.x), [to.price, from.price]));
  },
  { dependsOnScroll: true },
);

/**
 * Levels of a move that starts at the third point. At level 1, it is as large as the move between
 * the first two.
 */
export const fibTrendExt = defineTool(
  3,
  (sketch, [from, to, next]) => {
    sketch.dashed([from, to, next]);
    const whole = next.price + to.price - from.price;
    drawLevels(sketch, levelLine(sketch, Math.min(to.x, next.x), [next.price, whole]));
  },
  { dependsOnScroll: true },
);

/**
 * Lines parallel to the one between the first two points. The line of level 1 leads through the
 * third.
 */
export const fibChannel = defineTool(3, (sketch, [from, to, third]) => {
  const { space } = sketch;
  const share = from.x === to.x ? 0 : (third.x - from.x) / (to.x - from.x);
  const width = third.price - between(from.price, to.price, share);
  const hold = { x: from.x < to.x ? 0 : 1, y: 0.5 };
  drawLevels(sketch, (rate) => {
    const price = to.price + width * rate;
    const end = { x: to.x, y: space.yOf(price) };
    const ends = [{ x: from.x, y: space.yOf(from.price + width * rate) }, end] as const;
    return { ends, price, at: end, hold };
  });
});

interface Mark {
  readonly time: Millis;
  readonly name: string;
  readonly colour: Colour;
}

/** Draws vertical lines, with labels where there is room. */
function drawTimes(sketch: Sketch, marks: readonly Mark[]) {
  const { bottom, left, right, top } = sketch.space.rect;
  let written = Number.NaN;
  for (const { colour, name, time } of marks) {
    const { x } = sketch.space.spotOf({ time, price: 0 }, true);
    if (x < left || x > right) continue;
    const ends = [top, bottom].map((y) => ({ x, y }));
    sketch.line(ends, { colour, width: THIN });
    if (Math.abs(x - written) < LETTER * name.length) continue;
    sketch.write(name, { x, y: bottom }, ABOVE);
    written = x;
  }
}

/** Vertical lines at 1, 2, 3, 5, 8 … times the distance between the two points. */
export const fibTimezone = defineTool(
  2,
  (sketch, [from, to]) => {
    sketch.dashed([from, to]);
    const { colour } = sketch;
    const time = (zone: number) => between(from.time, to.time, zone);
    drawTimes(
      sketch,
      ZONES.map((zone) => ({ time: time(zone), name: String(zone), colour })),
    );
  },
  { dependsOnScroll: true },
);

/**
 * Vertical lines at the levels of the time between the first two points, counted from the third.
 */
export const fibTrendTime = defineTool(
  3,
  (sketch, [from, to, start]) => {
    sketch.dashed([from, to, start]);
    const whole = start.time + to.time - from.time;
    drawTimes(
      sketch,
      levelsOf(sketch).map(({ colour, rate }) => ({
        time: between(start.time, whole, rate),
        name: String(rate),
        colour,
      })),
    );
  },
  { dependsOnScroll: true },
);

/**
 * Semicircles around the second point. Each crosses the line, or its extension, at the price of its
 * level.
 */
export const fibSpeedResistArcs = defineTool(2, (sketch, [from, to]) => {
  sketch.dashed([from, to]);
  const length = Math.hypot(to.x - from.x, to.y - from.y);
  const start = from.y > to.y ? 0 : Math.PI;
  const write = levelWriter(sketch);
  for (const { colour, rate } of levelsOf(sketch)) {
    if (rate <= 0) continue;
    sketch.stroke(circle(to, rate * length, start, start + Math.PI), { colour, width: THIN });
    const at = { x: between(to.x, from.x, rate) + 4, y: between(to.y, from.y, rate) };
    write(rate, between(to.price, from.price, rate), at, { x: 0, y: 0.5 });
  }
});
