import type { Bar } from './Bar';
import { BarRow } from './Bar';
import type { Random } from './random';

/**
 * Splits a bar into shorter ones that add up to it: in open, close, high, low, volume and turnover.
 * `wick` limits how far the prices of a part can go beyond its open and close: with 0, not at all.
 */
export function splitBar(bar: Bar, parts: number, random: Random, wick: number): BarRow {
  const prices = pathInside(bar, parts, random);
  const weights = Array.from({ length: parts }, () => 0.5 + random() ** 2 * 2);
  const middle = (part: number) => ((prices[part] as number) + (prices[part + 1] as number)) / 2;
  const perWeight = bar.volume / weights.reduce((sum, weight) => sum + weight, 0);
  const perValue =
    bar.turnover / weights.reduce((sum, weight, part) => sum + weight * middle(part), 0);
  const maxWick = ((bar.high - bar.low) * wick) / Math.sqrt(parts);

  const row = new BarRow();
  for (const [part, weight] of weights.entries()) {
    const open = prices[part] as number;
    const close = prices[part + 1] as number;
    const top = Math.max(open, close);
    const bottom = Math.min(open, close);
    row.add({
      open,
      high: top + Math.min(maxWick, bar.high - top) * wickLength(random),
      low: bottom - Math.min(maxWick, bottom - bar.low) * wickLength(random),
      close,
      volume: weight * perWeight,
      turnover: weight * middle(part) * perValue,
    });
  }
  return row;
}

/** Never close to 0: an hour with small price changes would look as if nothing was traded. */
const wickLength = (random: Random) => 0.3 + 0.7 * random();

/** Returns a random walk from open to close, scaled so that it reaches high and low. */
function pathInside({ open, high, low, close }: Bar, steps: number, random: Random): number[] {
  const walk = [0];
  for (let step = 1; step <= steps; step++) {
    walk.push((walk[step - 1] as number) + random() - 0.5);
  }
  const end = walk[steps] as number;
  const bridge = walk.map((value, step) => value - (end * step) / steps);
  const stretch = (0.8 * (high - low)) / (Math.max(...bridge) - Math.min(...bridge));
  const path = bridge.map(
    (value, step) => open + ((close - open) * step) / steps + value * stretch,
  );
  scaleToExtreme(path, Math.max(open, close), high, 1, low);
  scaleToExtreme(path, Math.min(open, close), low, -1, high);
  path[0] = open;
  path[steps] = close;
  return path;
}

/** If the path would have to be squeezed below this factor, it is mirrored instead. */
const MIN_SCALE = 0.25;

/**
 * Scales the part of the path beyond `edge` so that it reaches exactly `extreme`. `side` is 1 for
 * the high, -1 for the low. If `extreme` is very close to `edge`, the scaled prices would barely
 * change. That part is then mirrored at `edge`, but not beyond `opposite`.
 */
function scaleToExtreme(
  path: number[],
  edge: number,
  extreme: number,
  side: 1 | -1,
  opposite: number,
) {
  let farthest = 1;
  for (let step = 1; step < path.length - 1; step++) {
    if (((path[step] as number) - (path[farthest] as number)) * side > 0) farthest = step;
  }
  const distance = (path[farthest] as number) - edge;
  if (distance * side > 0) {
    const room = (extreme - edge) / distance;
    const scale = room < MIN_SCALE ? Math.max(-1, (opposite - edge) / distance) : room;
    for (let step = 1; step < path.length - 1; step++) {
      const beyond = (path[step] as number) - edge;
      if (beyond * side > 0) path[step] = edge + beyond * scale;
    }
  }
  path[farthest] = extreme;
}
