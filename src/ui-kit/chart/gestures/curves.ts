/**
 * Turns the elapsed share of a fling, from 0 to 1, into the share of its effect reached by then. A
 * table maps names to functions that are built once on loading, either from Bézier control points
 * or from formulas. The formulas describe the slowing half of a movement, and two helpers derive
 * the accelerating and the two-sided variants from it. Results may leave the range between the
 * ends, as the elastic and back curves overshoot.
 */
type Curve = (time: number) => number;

/**
 * Returns a Bézier curve from (0, 0) to (1, 1), like `cubic-bezier()` in CSS. The value for a time
 * is found by bisection, with a precision of a thousandth.
 */
function cubic(x1: number, y1: number, x2: number, y2: number): Curve {
  // One coordinate of the curve at parameter t. The end points are 0 and 1, so the term of the
  // first one vanishes and the last one leaves t cubed.
  const along = (a: number, b: number, t: number) =>
    3 * a * (1 - t) * (1 - t) * t + 3 * b * (1 - t) * t * t + t * t * t;
  // Bisection needs x to rise with t, which holds while x1 and x2 lie between 0 and 1. Eleven
  // halvings suffice, as 1 / 2048 is below 0.0005.
  return (time) => {
    let from = 0;
    let to = 1;
    while (to - from > 0.0005) {
      const middle = (from + to) / 2;
      if (along(x1, x2, middle) < time) from = middle;
      else to = middle;
    }
    // The ends are returned directly, as bisection only comes close to them.
    return time <= 0 ? 0 : time >= 1 ? 1 : along(y1, y2, (from + to) / 2);
  };
}

const reversed =
  (curve: Curve): Curve =>
  (time) =>
    1 - curve(1 - time);

/**
 * Each half runs at double speed and covers half the height: time 0.75 gives 0.5 + curveOut(0.5) /
 * 2.
 */
const inAndOut =
  (curveIn: Curve, curveOut: Curve): Curve =>
  (time) =>
    time < 0.5 ? curveIn(time * 2) / 2 : 0.5 + curveOut(time * 2 - 1) / 2;

const ELASTIC_PERIOD = 0.4;

/**
 * Overshoots first: time 0.2 gives 1 + 0.25 = 1.25. At time 1 the formula would still be about
 * 0.001 too high, hence the fixed ends.
 */
const elasticOut: Curve = (time) =>
  time <= 0 || time >= 1
    ? clampToEnds(time)
    : 1 +
      2 ** (-10 * time) * Math.sin(((time - ELASTIC_PERIOD / 4) * 2 * Math.PI) / ELASTIC_PERIOD);

const clampToEnds = (time: number) => (time <= 0 ? 0 : 1);

/**
 * Four arcs of one parabola. As 7.5625 is 2.75 squared, the first reaches 1 at 1 / 2.75, and the
 * next dips to 0.75 before it returns to 1.
 */
const bounceOut: Curve = (time) => {
  const bounce = (from: number, height: number) => 7.5625 * (time - from / 2.75) ** 2 + height;
  if (time < 1 / 2.75) return bounce(0, 0);
  if (time < 2 / 2.75) return bounce(1.5, 0.75);
  if (time < 2.5 / 2.75) return bounce(2.25, 0.9375);
  return bounce(2.625, 0.984375);
};

const decelerate: Curve = (time) => 1 - (1 - time) ** 2;

/** Curves by which a fling slows down. The names are used in the stored configuration. */
const CURVES: Readonly<Record<string, Curve>> = {
  decelerate,
  linear: (time) => time,
  ease: cubic(0.25, 0.1, 0.25, 1),
  easeIn: cubic(0.42, 0, 1, 1),
  easeInSine: cubic(0.47, 0, 0.745, 0.715),
  easeInQuad: cubic(0.55, 0.085, 0.68, 0.53),
  easeInCubic: cubic(0.55, 0.055, 0.675, 0.19),
  easeInQuart: cubic(0.895, 0.03, 0.685, 0.22),
  easeInQuint: cubic(0.755, 0.05, 0.855, 0.06),
  easeInExpo: cubic(0.95, 0.05, 0.795, 0.035),
  easeInCirc: cubic(0.6, 0.04, 0.98, 0.335),
  easeInBack: cubic(0.6, -0.28, 0.735, 0.045),
  easeInOut: cubic(0.42, 0, 0.58, 1),
  easeInOutSine: cubic(0.445, 0.05, 0.55, 0.95),
  easeInOutQuad: cubic(0.455, 0.03, 0.515, 0.955),
  easeInOutCubic: cubic(0.645, 0.045, 0.355, 1),
  easeInOutQuart: cubic(0.77, 0, 0.175, 1),
  easeInOutQuint: cubic(0.86, 0, 0.07, 1),
  easeInOutExpo: cubic(1, 0, 0, 1),
  easeInOutCirc: cubic(0.785, 0.135, 0.15, 0.86),
  easeInOutBack: cubic(0.68, -0.55, 0.265, 1.55),
  easeOut: cubic(0, 0, 0.58, 1),
  easeOutSine: cubic(0.39, 0.575, 0.565, 1),
  easeOutQuad: cubic(0.25, 0.46, 0.45, 0.94),
  easeOutCubic: cubic(0.215, 0.61, 0.355, 1),
  easeOutQuart: cubic(0.165, 0.84, 0.44, 1),
  easeOutQuint: cubic(0.23, 1, 0.32, 1),
  easeOutExpo: cubic(0.19, 1, 0.22, 1),
  easeOutCirc: cubic(0.075, 0.82, 0.165, 1),
  easeOutBack: cubic(0.175, 0.885, 0.32, 1.275),
  elasticIn: reversed(elasticOut),
  elasticInOut: inAndOut(reversed(elasticOut), elasticOut),
  elasticOut,
  fastOutSlowIn: cubic(0.4, 0, 0.2, 1),
  slowMiddle: cubic(0.15, 0.85, 0.85, 0.15),
  bounceIn: reversed(bounceOut),
  bounceInOut: inAndOut(reversed(bounceOut), bounceOut),
  bounceOut,
};

/** Returns the curve with this name, or `decelerate` if there is none. */
export const curveFromName = (name: string): Curve =>
  Object.hasOwn(CURVES, name) ? (CURVES[name] ?? decelerate) : decelerate;
