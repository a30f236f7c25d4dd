import type { Colour } from '../../config/colour';
import type { Millis, Point, Px, Value } from '../../units';
import type { Sketch } from '../figure/Sketch';
import { circle, lineThrough } from '../figure/traces';
import { defineTool } from './ToolDefinition';

/** Minimum distance between two labels. Closer ones would be illegible. */
const MIN_LABEL_DISTANCE: Px = 11;
const THIN: Px = 1;
/** Width of a character, with some space. */
const CHARACTER_WIDTH: Px = 7;
const ZONES = [0, 1, 2, 3, 5, 8, 13, 21, 34, 55, 89, 144, 233, 377, 610, 987];

/**
 * Returns the levels. Each has its own colour, unless the user has chosen one for the whole
 * drawing.
 */
function levelsOf({ colour, params, coordinates }: Sketch): { rate: number; colour: Colour }[] {
  const { fibColors, fibRates } = params;
  const hasDefaultColour = colour === coordinates.scene.config.draw.drawLine.paint.color;
  return fibRates.map((rate, index) => ({
    rate,
    colour: (hasDefaultColour && fibColors[index % fibColors.length]) || colour,
  }));
}

const interpolate = (from: number, to: number, rate: number) => from + (to - from) * rate;

interface Level {
  readonly ends: readonly [Point, Point];
  readonly price: Value;
  /** Position of the price label, and the part of the label that is placed there (see `Label`). */
  readonly at: Point;
  readonly align: Point;
}

/** Draws a line with its price for each level, and fills the areas between the lines. */
function drawLevels(sketch: Sketch, levelOf: (rate: number) => Level) {
  let previous: Level | null = null;
  const write = createLabelWriter(sketch);
  for (const { colour, rate } of levelsOf(sketch)) {
    const level = levelOf(rate);
    const { at, ends, align, price } = level;
    const band = previous && lineThrough([...ends, previous.ends[1], previous.ends[0]]);
    if (band) sketch.tint(band, sketch.params.fibBgOpacity, colour);
    sketch.line(ends, { colour, width: THIN });
    write(rate, price, at, align);
    previous = level;
  }
}

/**
 * Returns a function that writes the label of a level, unless it would overlap the previous one.
 */
function createLabelWriter(sketch: Sketch) {
  let lastLabelY = Number.NaN;
  return (rate: number, price: Value, at: Point, align: Point) => {
    if (Math.abs(at.y - lastLabelY) < MIN_LABEL_DISTANCE) return;
    sketch.write(`${rate} (${sketch.coordinates.priceText(price)})`, at, align, { padding: 0 });
    lastLabelY = at.y;
  };
}

/**
 * Returns a function that calculates the line of a level. It ends at the right edge of the chart,
 * because levels are about the prices after the move.
 */
const levelLine =
  ({ coordinates }: Sketch, left: Px, [priceAtZero, priceAtOne]: readonly [Value, Value]) =>
  (rate: number): Level => {
    const price = interpolate(priceAtZero, priceAtOne, rate);
    const start = { x: left, y: coordinates.yOf(price) };
    const end = { x: Math.max(left, coordinates.rect.right), y: start.y };
    return { ends: [start, end], price, at: { x: Math.max(left, 0), y: start.y }, align: ABOVE };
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
    const priceAtOne = next.price + to.price - from.price;
    drawLevels(sketch, levelLine(sketch, Math.min(to.x, next.x), [next.price, priceAtOne]));
  },
  { dependsOnScroll: true },
);

/**
 * Lines parallel to the one between the first two points. The line of level 1 leads through the
 * third.
 */
export const fibChannel = defineTool(3, (sketch, [from, to, third]) => {
  const { coordinates } = sketch;
  const share = from.x === to.x ? 0 : (third.x - from.x) / (to.x - from.x);
  const width = third.price - interpolate(from.price, to.price, share);
  const align = { x: from.x < to.x ? 0 : 1, y: 0.5 };
  drawLevels(sketch, (rate) => {
    const price = to.price + width * rate;
    const end = { x: to.x, y: coordinates.yOf(price) };
    const ends = [{ x: from.x, y: coordinates.yOf(from.price + width * rate) }, end] as const;
    return { ends, price, at: end, align };
  });
});

interface Mark {
  readonly time: Millis;
  readonly name: string;
  readonly colour: Colour;
}

/** Draws vertical lines, with labels where there is room. */
function drawTimeLines(sketch: Sketch, marks: readonly Mark[]) {
  const { bottom, left, right, top } = sketch.coordinates.rect;
  let lastLabelX = Number.NaN;
  for (const { colour, name, time } of marks) {
    const { x } = sketch.coordinates.spotOf({ time, price: 0 }, { snapsToCandle: false });
    if (x < left || x > right) continue;
    const ends = [top, bottom].map((y) => ({ x, y }));
    sketch.line(ends, { colour, width: THIN });
    if (Math.abs(x - lastLabelX) < CHARACTER_WIDTH * name.length) continue;
    sketch.write(name, { x, y: bottom }, ABOVE);
    lastLabelX = x;
  }
}

/** Vertical lines at 1, 2, 3, 5, 8 … times the distance between the two points. */
export const fibTimezone = defineTool(
  2,
  (sketch, [from, to]) => {
    sketch.dashed([from, to]);
    const { colour } = sketch;
    const time = (zone: number) => interpolate(from.time, to.time, zone);
    drawTimeLines(
      sketch,
      ZONES.map((zone) => ({ time: time(zone), name: String(zone), colour })),
    );
  },
  { dependsOnScroll: true },
);

/**
 * Vertical lines at Fibonacci levels of time. Level 0 is at the third point. From there to level 1,
 * as much time passes as between the first two points.
 */
export const fibTrendTime = defineTool(
  3,
  (sketch, [from, to, start]) => {
    sketch.dashed([from, to, start]);
    const timeAtOne = start.time + to.time - from.time;
    drawTimeLines(
      sketch,
      levelsOf(sketch).map(({ colour, rate }) => ({
        time: interpolate(start.time, timeAtOne, rate),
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
  const write = createLabelWriter(sketch);
  for (const { colour, rate } of levelsOf(sketch)) {
    if (rate <= 0) continue;
    sketch.stroke(circle(to, rate * length, start, start + Math.PI), { colour, width: THIN });
    const at = { x: interpolate(to.x, from.x, rate) + 4, y: interpolate(to.y, from.y, rate) };
    write(rate, interpolate(to.price, from.price, rate), at, { x: 0, y: 0.5 });
  }
});
