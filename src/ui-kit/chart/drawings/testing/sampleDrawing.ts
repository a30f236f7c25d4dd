import type { Scene } from '../../scene/Scene';
import type { Point } from '../../units';
import { ChartSpace } from '../ChartSpace';
import { toolFor } from '../sketchOf';
import type { Drawing, DrawingTool } from '../types';

interface Room {
  /** As parts of the width and the height in view. */
  readonly left?: number;
  readonly width?: number;
}

/** Up and down across its room, as many points as the tool takes. */
function placesOf(tool: DrawingTool, { left = 0.15, width = 0.7 }: Room): Point[] {
  const { isFreehand, points = 1 } = toolFor({ tool }) ?? {};
  const count = Number.isFinite(points) ? points : isFreehand ? 40 : 5;
  return Array.from({ length: count }, (_, at) => ({
    x: left + (count === 1 ? width / 2 : (width * at) / (count - 1)),
    y: isFreehand ? 0.5 + 0.15 * Math.sin(at / 4) : count === 1 ? 0.6 : at % 2 === 0 ? 0.7 : 0.35,
  }));
}

/** What a tool would have left on the part in view. */
export function sampleDrawing(tool: DrawingTool, scene: Scene, room: Room = {}): Drawing {
  const space = new ChartSpace(scene);
  const made = toolFor({ tool });
  const [first, ...others] = placesOf(tool, room).map((place) =>
    space.pointAt(space.atPlace(place), made?.isFreehand),
  );
  const points = first ? (made?.spread?.(first, space) ?? [first, ...others]) : [];
  const colour = scene.config.draw.drawLine.paint.color;
  return {
    ...{ id: `${tool} ${room.left}`, tool, points: made?.staysOnScreen ? [] : points },
    ...(made?.staysOnScreen && { place: { x: 0.5, y: 0.5 } }),
    style: { colour, width: 1.5, ...made?.style?.(scene) },
    ...(made?.shows === 'text' && { text: 'Breakout 突破' }),
  };
}
