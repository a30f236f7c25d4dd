import { textTable } from '@/texts/textTable';
import type { Px } from '../../units';
import type { ChartCoordinates } from '../ChartCoordinates';
import { sketchOf, toolFor } from '../sketchOf';
import type { Drawing } from '../types';
import type { Sketch } from './Sketch';

/**
 * Returns everything that affects the appearance of a drawing, except how far the chart is
 * scrolled.
 */
function viewOf({ scene }: ChartCoordinates): readonly unknown[] {
  const { candles, config, main, market, request, time } = scene;
  const { bottom, range, top } = main.scale;
  return [
    config,
    request,
    textTable.getState(),
    time.slot,
    candles,
    candles.time[0],
    candles.length,
    market.newest?.time,
    range.min,
    range.max,
    top,
    bottom,
  ];
}

interface CachedSketch {
  readonly sketch: Sketch;
  /** Position of the oldest candle when the sketch was made. */
  readonly oldestCandleX: Px;
}

/**
 * Caches sketches. While the chart is only scrolled, most drawings are shifted instead of sketched
 * again.
 */
export class SketchCache {
  private view: readonly unknown[] = [];
  private sketches = new WeakMap<Drawing, CachedSketch>();

  sketchAll(
    drawings: readonly Drawing[],
    coordinates: ChartCoordinates,
    selected: Drawing | null,
  ): Sketch[] {
    const view = viewOf(coordinates);
    if (view.some((part, index) => part !== this.view[index])) this.sketches = new WeakMap();
    this.view = view;
    const oldestCandleX = coordinates.xOf(0);
    return drawings.map((drawing) => {
      const isSelected = drawing.id === selected?.id;
      if (isSelected || toolFor(drawing)?.dependsOnScroll)
        return sketchOf(drawing, coordinates, isSelected);
      const cached = this.sketches.get(drawing) ?? {
        sketch: sketchOf(drawing, coordinates),
        oldestCandleX,
      };
      this.sketches.set(drawing, cached);
      cached.sketch.shift = oldestCandleX - cached.oldestCandleX;
      return cached.sketch;
    });
  }
}
