import { textTable } from '@/texts/table';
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
    ...[config, request, textTable.getState(), time.slot, candles, candles.time[0], candles.length],
    ...[market.newest?.time, range.min, range.max, top, bottom],
  ];
}

/**
 * Caches sketches. While the chart is only scrolled, most drawings are shifted instead of sketched
 * again.
 */
export class SketchCache {
  private view: readonly unknown[] = [];
  private sketches = new WeakMap<Drawing, { readonly sketch: Sketch; readonly from: Px }>();

  sketchAll(
    drawings: readonly Drawing[],
    space: ChartCoordinates,
    selected: Drawing | null,
  ): Sketch[] {
    const view = viewOf(space);
    if (view.some((part, at) => part !== this.view[at])) this.sketches = new WeakMap();
    this.view = view;
    const start = space.xOf(0);
    return drawings.map((drawing) => {
      const isSelected = drawing.id === selected?.id;
      if (isSelected || toolFor(drawing)?.dependsOnScroll)
        return sketchOf(drawing, space, isSelected);
      const known = this.sketches.get(drawing) ?? { sketch: sketchOf(drawing, space), from: start };
      this.sketches.set(drawing, known);
      known.sketch.shift = start - known.from;
      return known.sketch;
    });
  }
}
