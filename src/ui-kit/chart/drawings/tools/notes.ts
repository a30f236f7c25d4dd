/*
 * Defines the tools that mark a spot with text, a price or a small figure. Text comes from the
 * drawing, is wrapped once and then reused by the tools that show it, while price tools format the
 * price of their point. Figures are built upwards from the spot in fixed pixel distances, so they
 * keep their size whatever the scale of the chart.
 */
import type { Px } from '../../units';
import type { Spot } from '../ChartCoordinates';
import { BOLD_TEXT, NOTE_TEXT, wrapText } from '../figure/labels';
import type { Sketch } from '../figure/Sketch';
import { circle, lineThrough } from '../figure/traces';
import type { Drawing } from '../types';
import { writeInfoBox } from './infoBox';
import { defineTool, type ToolDefinition } from './ToolDefinition';

const CENTRE = { x: 0.5, y: 0.5 };
const ABOVE = { x: 0.5, y: 1 };
const POLE_HEIGHT: Px = 34;

/**
 * Keyed by the drawing object, so entries disappear along with it. A changed text needs a new
 * drawing object, because changing it in place would keep showing the old lines.
 */
const wrappedTexts = new WeakMap<Drawing, readonly string[]>();

/** Returns the text broken into lines. Cached, because it is needed in every frame. */
function linesOf({ drawing }: Sketch): readonly string[] {
  const lines = wrappedTexts.get(drawing) ?? wrapText(drawing.text ?? '');
  wrappedTexts.set(drawing, lines);
  return lines;
}

const textContent = { content: 'text' } as const;

const writeText = (sketch: Sketch, [at]: readonly [Spot]) =>
  sketch.write(linesOf(sketch), at, CENTRE, {
    textStyle: NOTE_TEXT,
    colour: sketch.colour,
    staysInView: true,
  });

export const text = defineTool(1, writeText, textContent);

/**
 * Its spot comes from a place on the screen, so it has to be sketched again on scrolling instead
 * of being moved along with the candles.
 */
export const anchoredText: ToolDefinition = { ...text, staysOnScreen: true, dependsOnScroll: true };

/** Adds a speech bubble in the drawing's colour, with its tip at the given point. */
function writeBubble(sketch: Sketch, lines: readonly string[], { x, y }: { x: Px; y: Px }) {
  const tip = [
    { x, y },
    { x: x - 5, y: y - 7 },
    { x: x + 5, y: y - 7 },
  ];
  sketch.body(lineThrough(tip, true), sketch.colour, { width: 0.5 });
  const labelStyle = {
    textStyle: BOLD_TEXT,
    colour: sketch.contrastColour,
    background: sketch.colour,
    padding: 5,
    staysInView: true,
  } as const;
  // The label ends 6 pixels above the tip, while the triangle is 7 high. The overlap of one pixel
  // avoids a gap between them.
  sketch.write(lines, { x, y: y - 6 }, ABOVE, labelStyle);
}

export const comment = defineTool(
  1,
  (sketch, [at]) => writeBubble(sketch, linesOf(sketch), at),
  textContent,
);

/** Pin that shows its text while it is selected. */
export const note = defineTool(
  1,
  (sketch, [{ x, y }]) => {
    // With a radius of 8, the head reaches from 8 to 24 pixels above the spot. It covers the base
    // of the triangle at 11, and leaves 4 pixels below the text box at 28.
    const head = { x, y: y - 16 };
    sketch.body(
      lineThrough(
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
    sketch.body(circle(head, 3), sketch.contrastColour, { width: 0 });
    if (sketch.isSelected) writeInfoBox(sketch, linesOf(sketch), { x, y: y - 28 }, ABOVE);
  },
  textContent,
);

/** Sign on a pole. */
export const signpost = defineTool(
  1,
  (sketch, [{ x, y }]) => {
    sketch.line([
      { x, y },
      { x, y: y - POLE_HEIGHT },
    ]);
    // Drawn after the pole, so that the dot covers its foot.
    sketch.body(circle({ x, y }, 2.5), sketch.colour);
    const labelStyle = {
      textStyle: BOLD_TEXT,
      colour: sketch.textColour,
      padding: 6,
      staysInView: true,
    };
    const { background } = sketch.coordinates.scene.config.tooltip;
    sketch.write(linesOf(sketch), { x, y: y - POLE_HEIGHT }, ABOVE, {
      ...labelStyle,
      background,
      border: sketch.colour,
    });
  },
  textContent,
);

/**
 * The cloth is a triangle that points to the right, attached to the top 13 pixels of the pole.
 */
export const flag = defineTool(1, (sketch, [{ x, y }]) => {
  const top = y - POLE_HEIGHT;
  const cloth = [
    { x, y: top },
    { x: x + 20, y: top + 6 },
    { x, y: top + 13 },
  ];
  sketch.line([
    { x, y },
    { x, y: top },
  ]);
  sketch.body(lineThrough(cloth, true), sketch.colour);
});

/**
 * Takes its text from the point, so the user isn't asked for any, and it changes when the point is
 * moved to another price.
 */
export const priceLabel = defineTool(1, (sketch, [at]) =>
  writeBubble(sketch, [sketch.coordinates.priceText(at.price)], at),
);

/** Shows the price of its first point next to the second one. */
export const priceNote = defineTool(2, (sketch, [at, beside]) => {
  sketch.line([at, beside]);
  sketch.body(circle(at, 3), sketch.colour);
  const labelStyle = {
    textStyle: BOLD_TEXT,
    colour: sketch.contrastColour,
    background: sketch.colour,
    padding: 5,
  } as const;
  // The label extends away from the first point: if it is to the left, its right edge is at the
  // second point, otherwise its left edge. This keeps the line uncovered.
  sketch.write(
    sketch.coordinates.priceText(at.price),
    beside,
    { x: beside.x < at.x ? 1 : 0, y: 0.5 },
    labelStyle,
  );
});
