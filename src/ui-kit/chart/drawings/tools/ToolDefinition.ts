import type { Scene } from '../../scene/Scene';
import type { ChartCoordinates, Spot } from '../ChartCoordinates';
import type { Sketch } from '../figure/Sketch';
import type { DrawingPoint, DrawingStyle } from '../types';

/** What a drawing tool paints, and how its points are set. */
export interface ToolDefinition {
  /** Number of points. Infinite if the user can set as many as they like. */
  readonly points: number;
  draw(sketch: Sketch, spots: readonly Spot[]): void;
  /**
   * Whether the drawing is painted before all its points are set. Others are plain lines until
   * then.
   */
  readonly growsByPoint?: boolean;
  /**
   * Whether the drawing follows the finger, instead of having its points set one by one. The tool
   * stays selected for the next line.
   */
  readonly isFreehand?: boolean;
  /** Whether the drawing stays in place on the screen while the chart is scrolled. */
  readonly staysOnScreen?: boolean;
  /**
   * Whether parts of the drawing don't move along with its points, for example lines that end at
   * the edge of the chart. It is then sketched again whenever the chart is scrolled.
   */
  readonly dependsOnScroll?: boolean;
  /** Content that the user is asked for after setting the points. */
  readonly content?: 'text' | 'picture';
  /** Returns how the initial style differs from the default. */
  readonly style?: (scene: Scene) => Partial<DrawingStyle>;
  /** Returns all points of the drawing, given its first, so that a single touch is enough. */
  readonly completePoints?: (
    first: DrawingPoint,
    coordinates: ChartCoordinates,
  ) => readonly DrawingPoint[];
  /** Returns the points after one was moved, with the others adjusted to it. */
  readonly adjustPoints?: (
    points: readonly DrawingPoint[],
    movedIndex: number,
  ) => readonly DrawingPoint[];
}

type SpotTuple<N extends number, Row extends readonly Spot[] = []> = Row['length'] extends N
  ? Row
  : SpotTuple<N, readonly [...Row, Spot]>;

/** Creates a tool with a fixed number of points. `draw` is called once all of them are set. */
export const defineTool = <const N extends number>(
  points: N,
  draw: (sketch: Sketch, spots: SpotTuple<N>) => void,
  options: Omit<ToolDefinition, 'points' | 'draw'> = {},
): ToolDefinition => ({ ...options, points, draw: draw as ToolDefinition['draw'] });
