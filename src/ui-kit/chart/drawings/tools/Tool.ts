import type { Scene } from '../../scene/Scene';
import type { ChartSpace, Spot } from '../ChartSpace';
import type { Sketch } from '../figure/Sketch';
import type { DrawingPoint, DrawingStyle } from '../types';

/** What a tool draws, and how it is handled. */
export interface Tool {
  /** How many points it has. */
  readonly points: number;
  draw(sketch: Sketch, spots: readonly Spot[]): void;
  /** Also shows itself before all its points are there; others are lines until then. */
  readonly growsByPoint?: boolean;
  /** Follows the finger instead of being set point by point, and stays at hand for the next line. */
  readonly isFreehand?: boolean;
  /** Keeps its place on the screen when the candles move. */
  readonly staysOnScreen?: boolean;
  /** Some of it isn't as far from its points as before when the candles move. */
  readonly staysBehind?: boolean;
  /** What it shows beside lines. */
  readonly shows?: 'text' | 'picture';
  /** Unless it begins in the usual colour and width. */
  readonly style?: (scene: Scene) => Partial<DrawingStyle>;
  /** Makes all its points from the first, so that one touch is enough. */
  readonly spread?: (first: DrawingPoint, space: ChartSpace) => readonly DrawingPoint[];
  /** What else changes with the point that was moved last. */
  readonly settle?: (points: readonly DrawingPoint[], moved: number) => readonly DrawingPoint[];
}

type Exactly<N extends number, Row extends readonly Spot[] = []> = Row['length'] extends N
  ? Row
  : Exactly<N, readonly [...Row, Spot]>;

/** A tool that draws once all its points are there. */
export const toolOf = <const N extends number>(
  points: N,
  draw: (sketch: Sketch, spots: Exactly<N>) => void,
  more: Omit<Tool, 'points' | 'draw'> = {},
): Tool => ({ ...more, points, draw: draw as Tool['draw'] });
