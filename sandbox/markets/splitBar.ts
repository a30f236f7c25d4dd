import type { Bar } from './Bar';
import { BarRow } from './Bar';
import type { Random } from './random';

/**
 * Divides a bar into shorter ones that add up to it again: the first opens and the last closes where
 * it does, its high and low are reached on the way, and volume and turnover keep their sums.
 */
export function splitBar(bar: Bar, parts: number, random: Random, wick: number): BarRow {
  const prices = pathInside(bar, parts, random);
  const weights = Array.from({ length: parts }, () => 0.5 + random() ** 2 * 2);
  const middle = (part: number) => ((prices[part] as number) + (prices[part + 1] as number)) / 2;
  const perWeight = bar.volume / weights.reduce((sum, weight) => sum + weight, 0);
  const perValue =
    bar.turnover / weights.reduce((sum, weight, part) => sum + weight * middle(part), 0);
  const reach = ((bar.high - bar.low) * wick) / Math.sqrt(parts);

  const row = new BarRow();
  for (const [part, weight] of weights.entries()) {
    const open = prices[part] as number;
    const close = prices[part + 1] as number;
    const top = Math.max(open, close);
    const bottom = Math.min(open, close);
    row.add({
      open,
      high: top + Math.min(reach, bar.high - top) * wickLength(random),
      low: bottom - Math.min(reach, bottom - bar.low) * wickLength(random),
      close,
      volume: weight * perWeight,
      turnover: weight * middle(part) * perValue,
    });
  }
  return row;
}

/** Never so short that an hour in which little changed would look dead. */
const wickLength = (random: Random) => 0.3 + 0.7 * random();

/** A random walk from open to close, stretched until it touches high and low. */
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
  touch(path, Math.max(open, close), high, 1, low);
  touch(path, Math.min(open, close), low, -1, high);
  path[0] = open;
  path[steps] = close;
  return path;
}

/** With less room than this part of the way it would take, a walk turns back instead. */
const LEAST_ROOM = 0.25;

/**
 * Moves what lies beyond `edge` so that the farthest point comes to lie on `goal`; side 1 is up. Where
 * there is hardly any room, the price goes the other way, up to `opposite`: squeezed, it would stand still.
 */
function touch(path: number[], edge: number, goal: number, side: 1 | -1, opposite: number) {
  let farthest = 1;
  for (let step = 1; step < path.length - 1; step++) {
    if (((path[step] as number) - (path[farthest] as number)) * side > 0) farthest = step;
  }
  const distance = (path[farthest] as number) - edge;
  if (distance * side > 0) {
    const room = (goal - edge) / distance;
    const scale = room < LEAST_ROOM ? Math.max(-1, (opposite - edge) / distance) : room;
    for (let step = 1; step < path.length - 1; step++) {
      const beyond = (path[step] as number) - edge;
      if (beyond * side > 0) path[step] = edge + beyond * scale;
    }
  }
  path[farthest] = goal;
}
