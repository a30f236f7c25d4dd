/*
 * Defines the tools that consist mainly of lines: straight, extended, measured, curved and
 * freehand ones. Each passes its spots to a trace helper or directly to the sketch, and two of
 * them add a box with the differences between their ends. Tools with a fixed number of points use
 * `defineTool`, while those that grow with each point are plain definitions.
 */
import { withAlpha } from '../../config/colour';
import {
  arcThrough,
  box,
  curveThrough,
  curveThroughMiddle,
  extendBeyond,
  smoothLine,
} from '../figure/traces';
import { differenceTexts, writeInfoBox } from './infoBox';
import { defineTool, type ToolDefinition } from './ToolDefinition';

const LABEL_DISTANCE = 12;

export const trendLine = defineTool(2, (sketch, ends) => sketch.line(ends));

export const ray = defineTool(
  2,
  (sketch, [from, to]) => sketch.line([from, extendBeyond(from, to, sketch.coordinates.rect)]),
  { dependsOnScroll: true },
);

export const extended = defineTool(
  2,
  (sketch, [from, to]) => {
    // Each end is extended from the opposite point, hence the swapped arguments. Both ends lie at
    // the edge of the chart and not at a fixed distance from the points, so the line depends on
    // scrolling.
    const { rect } = sketch.coordinates;
    sketch.line([extendBeyond(to, from, rect), extendBeyond(from, to, rect)]);
  },
  { dependsOnScroll: true },
);

/** Line with the differences between its points, written next to its end. */
export const infoLine = defineTool(2, (sketch, [from, to]) => {
  sketch.line([from, to]);
  // Screen y grows downwards, so a smaller y means a rising line. The box is then placed above the
  // end, otherwise below it, away from the line.
  const rises = to.y < from.y;
  const at = { x: to.x, y: to.y + (rises ? -LABEL_DISTANCE : LABEL_DISTANCE) };
  writeInfoBox(sketch, differenceTexts(from, to, sketch.coordinates), at, {
    x: 0.5,
    y: rises ? 1 : 0,
  });
});

export const measure = defineTool(2, (sketch, [from, to]) => {
  const { longColor, shortColor } = sketch.coordinates.scene.config.setting;
  const rises = to.price >= from.price;
  const lineStyle = { colour: rises ? longColor : shortColor, width: 1 };
  // The two arrows cross in the middle of the box: one spans its time, the other its price.
  const [x, y] = [(from.x + to.x) / 2, (from.y + to.y) / 2];
  sketch.tint(box(from, to), 0.15, lineStyle.colour);
  sketch.arrow({ x: from.x, y }, { x: to.x, y }, lineStyle);
  sketch.arrow({ x, y: from.y }, { x, y: to.y }, lineStyle);
  const at = { x, y: to.y + (rises ? -LABEL_DISTANCE : LABEL_DISTANCE) / 2 };
  writeInfoBox(sketch, differenceTexts(from, to, sketch.coordinates), at, {
    x: 0.5,
    y: rises ? 1 : 0,
  });
});

/**
 * The number of points is never reached, so without `growsByPoint`, `sketchOf` would never call
 * `draw`.
 */
export const path: ToolDefinition = {
  points: Number.POSITIVE_INFINITY,
  growsByPoint: true,
  draw: (sketch, corners) => sketch.line(corners),
};

/**
 * The point for the bend is set last, but the curve passes through it between the ends, so the
 * order changes here.
 */
export const curve = defineTool(3, (sketch, [from, to, bend]) =>
  sketch.stroke(curveThroughMiddle(from, bend, to)),
);

export const doubleCurve = defineTool(4, (sketch, [from, to, first, second]) =>
  sketch.stroke(curveThrough(from, first, second, to)),
);

export const arc = defineTool(3, (sketch, [from, to, bend]) =>
  sketch.stroke(arcThrough(from, bend, to)),
);

export const brush: ToolDefinition = {
  points: Number.POSITIVE_INFINITY,
  isFreehand: true,
  growsByPoint: true,
  draw: (sketch, spots) => sketch.stroke(smoothLine(spots)),
};

/** Wider than the brush and translucent, so that the candles stay visible. */
export const highlighter: ToolDefinition = {
  ...brush,
  // Widens the drawing's own width, so 1.5 becomes 10.5, and the brush's other options still
  // apply.
  draw(sketch, spots) {
    const { colour, width } = sketch.drawing.style;
    sketch.stroke(smoothLine(spots), { colour: withAlpha(colour, 0.35), width: 7 * width });
  },
};
