import type { Px } from '../../units';
import type { Spot } from '../ChartSpace';
import { BOLD_TEXT, brokenIntoLines, NOTE_TEXT } from '../figure/labels';
import type { Sketch } from '../figure/Sketch';
import { circle, corners } from '../figure/traces';
import type { Drawing } from '../types';
import { writeFigures } from './change';
import { type Tool, toolOf } from './Tool';

const CENTRE = { x: 0.5, y: 0.5 };
const ABOVE = { x: 0.5, y: 1 };
const POLE: Px = 34;

const broken = new WeakMap<Drawing, readonly string[]>();

/** In every frame, but broken only once. */
function linesOf({ drawing }: Sketch): readonly string[] {
  const lines = broken.get(drawing) ?? brokenIntoLines(drawing.text ?? '');
  broken.set(drawing, lines);
  return lines;
}

const asksText = { shows: 'text' } as const;

const writeText = (sketch: Sketch, [at]: readonly [Spot]) =>
  sketch.write(linesOf(sketch), at, CENTRE, {
    style: NOTE_TEXT,
    colour: sketch.colour,
    staysInView: true,
  });

export const text = toolOf(1, writeText, asksText);

export const anchoredText: Tool = { ...text, staysOnScreen: true, staysBehind: true };

/** Light on the drawing's colour, above a point that it shows with its tip. */
function writeBubble(sketch: Sketch, lines: readonly string[], { x, y }: { x: Px; y: Px }) {
  const tip = [
    { x, y },
    { x: x - 5, y: y - 7 },
    { x: x + 5, y: y - 7 },
  ];
  sketch.body(corners(tip, true), sketch.colour, { width: 0.5 });
  const look = {
    style: BOLD_TEXT,
    colour: sketch.onColour,
    background: sketch.colour,
    padding: 5,
    staysInView: true,
  } as const;
  sketch.write(lines, { x, y: y - 6 }, ABOVE, look);
}

export const comment = toolOf(
  1,
  (sketch, [at]) => writeBubble(sketch, linesOf(sketch), at),
  asksText,
);

/** A pin that opens at a tap. */
export const note = toolOf(
  1,
  (sketch, [{ x, y }]) => {
    const head = { x, y: y - 16 };
    sketch.body(
      corners(
        [
          { x, y },
          { x: x - 6, y: y - 11 },
          { x: x + 6, y: y - 11 },
        ],
        true,
      ),
      sketch.colour,
    );
    sketch.body(circle(head, 8), sketch.colour);
    sketch.body(circle(head, 3), sketch.onColour, { width: 0 });
    if (sketch.isSelected) writeFigures(sketch, linesOf(sketch), { x, y: y - 28 }, ABOVE);
  },
  asksText,
);

/** A board on a pole. */
export const signpost = toolOf(
  1,
  (sketch, [{ x, y }]) => {
    sketch.line([
      { x, y },
      { x, y: y - POLE },
    ]);
    sketch.body(circle({ x, y }, 2.5), sketch.colour);
    const look = { style: BOLD_TEXT, colour: sketch.textColour, padding: 6, staysInView: true };
    const { background } = sketch.space.scene.config.tooltip;
    sketch.write(linesOf(sketch), { x, y: y - POLE }, ABOVE, {
      ...look,
      background,
      border: sketch.colour,
    });
  },
  asksText,
);

export const flag = toolOf(1, (sketch, [{ x, y }]) => {
  const top = y - POLE;
  const cloth = [
    { x, y: top },
    { x: x + 20, y: top + 6 },
    { x, y: top + 13 },
  ];
  sketch.line([
    { x, y },
    { x, y: top },
  ]);
  sketch.body(corners(cloth, true), sketch.colour);
});

export const priceLabel = toolOf(1, (sketch, [at]) =>
  writeBubble(sketch, [sketch.space.priceText(at.price)], at),
);

/** The price of its first point, written beside its second. */
export const priceNote = toolOf(2, (sketch, [at, beside]) => {
  sketch.line([at, beside]);
  sketch.body(circle(at, 3), sketch.colour);
  const look = {
    style: BOLD_TEXT,
    colour: sketch.onColour,
    background: sketch.colour,
    padding: 5,
  } as const;
  sketch.write(
    sketch.space.priceText(at.price),
    beside,
    { x: beside.x < at.x ? 1 : 0, y: 0.5 },
    look,
  );
});
