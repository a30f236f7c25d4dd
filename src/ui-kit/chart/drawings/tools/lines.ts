import { withAlpha } from '../../config/colour';
import { arcThrough, bendThrough, box, curveThrough, farBeyond, smooth } from '../figure/traces';
import { changeBetween, writeFigures } from './change';
import { type Tool, toolOf } from './Tool';

const BESIDE = 12;

export const trendLine = toolOf(2, (sketch, ends) => sketch.line(ends));

export const ray = toolOf(
  2,
  (sketch, [from, to]) => sketch.line([from, farBeyond(from, to, sketch.space.rect)]),
  { staysBehind: true },
);

export const extended = toolOf(
  2,
  (sketch, [from, to]) => {
    const { rect } = sketch.space;
    sketch.line([farBeyond(to, from, rect), farBeyond(from, to, rect)]);
  },
  { staysBehind: true },
);

/** What it tells stands beside its end, away from the line. */
export const infoLine = toolOf(2, (sketch, [from, to]) => {
  sketch.line([from, to]);
  const rises = to.y < from.y;
  const at = { x: to.x, y: to.y + (rises ? -BESIDE : BESIDE) };
  writeFigures(sketch, changeBetween(from, to, sketch.space), at, { x: 0.5, y: rises ? 1 : 0 });
});

export const measure = toolOf(2, (sketch, [from, to]) => {
  const { longColor, shortColor } = sketch.space.scene.config.setting;
  const rises = to.price >= from.price;
  const look = { colour: rises ? longColor : shortColor, width: 1 };
  const [x, y] = [(from.x + to.x) / 2, (from.y + to.y) / 2];
  sketch.tint(box(from, to), 0.15, look.colour);
  sketch.arrow({ x: from.x, y }, { x: to.x, y }, look);
  sketch.arrow({ x, y: from.y }, { x, y: to.y }, look);
  const at = { x, y: to.y + (rises ? -BESIDE : BESIDE) / 2 };
  writeFigures(sketch, changeBetween(from, to, sketch.space), at, { x: 0.5, y: rises ? 1 : 0 });
});

export const path: Tool = {
  points: Number.POSITIVE_INFINITY,
  growsByPoint: true,
  draw: (sketch, corners) => sketch.line(corners),
};

export const curve = toolOf(3, (sketch, [from, to, bend]) =>
  sketch.stroke(bendThrough(from, bend, to)),
);

export const doubleCurve = toolOf(4, (sketch, [from, to, first, second]) =>
  sketch.stroke(curveThrough(from, first, second, to)),
);

export const arc = toolOf(3, (sketch, [from, to, bend]) =>
  sketch.stroke(arcThrough(from, bend, to)),
);

export const brush: Tool = {
  points: Number.POSITIVE_INFINITY,
  isFreehand: true,
  growsByPoint: true,
  draw: (sketch, places) => sketch.stroke(smooth(places)),
};

/** As much wider than a pen as on paper, and the candles can be seen through it. */
export const highlighter: Tool = {
  ...brush,
  draw(sketch, places) {
    const { colour, width } = sketch.drawing.style;
    sketch.stroke(smooth(places), { colour: withAlpha(colour, 0.35), width: 7 * width });
  },
};
