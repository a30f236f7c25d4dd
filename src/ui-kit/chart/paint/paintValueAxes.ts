import { formatNumberText } from '../numberText';
import type { Pane, Scene } from '../scene/Scene';
import { overlaps, type Px, type Rect, type Value } from '../units';
import type { Pen } from './Pen';
import { gridRows } from './paintGrid';
import { boxOfLabel, chartLabelHeight, drawTextLabel } from './textLabel';

export const priceText = (price: Value, { request }: Scene) =>
  formatNumberText(price, request.precision, { thousands: true });

/** Paints the numbers along the right edge, except those that would overlap an `occupied` area. */
export function paintValueAxes(pen: Pen, scene: Scene, occupied: readonly Rect[]) {
  const { showYAxisTick, ticksText } = scene.config.setting;
  if (!showYAxisTick) return;
  const taken = [...occupied];
  for (const { pane, top, y } of axisTextPositions(scene, chartLabelHeight(ticksText))) {
    const text = axisTextOf(pane, pane.scale.valueAt(y), scene);
    const anchor = { x: pane.area.right, y: top };
    const placement = { anchor, direction: 'rtl', bounds: pane.rect } as const;
    const box = boxOfLabel(pen, text, ticksText, placement);
    if (taken.some((other) => overlaps(box, other))) continue;
    drawTextLabel(pen, text, ticksText, placement);
    taken.push(box);
  }
}

interface AxisTextPosition {
  readonly pane: Pane;
  /** Vertical position of the value. */
  readonly y: Px;
  /** Top edge of its text. */
  readonly top: Px;
}

/**
 * Returns where to paint numbers: at the grid lines of the main pane, and at the top, the bottom
 * and the middle of the panes below. The middle comes last, so it is left out if there isn't enough
 * room.
 */
function axisTextPositions({ config, main, sub }: Scene, height: Px): AxisTextPosition[] {
  const prices = gridRows(main.rect, config.grid.vertical.count);
  return [
    ...prices.map((y) => ({ pane: main, y, top: y - height })),
    ...sub.flatMap((pane) => {
      const { area, rect, scale } = pane;
      if (scale.range.min === scale.range.max) return [];
      const middle = (area.top + area.bottom) / 2;
      return [
        { pane, y: area.top, top: (rect.top + area.top - height) / 2 },
        { pane, y: area.bottom, top: area.bottom - height },
        { pane, y: middle, top: middle - height },
      ];
    }),
  ];
}

/** Formats a value like the numbers along the edge of its pane. */
export function axisTextOf({ indicators }: Pane, value: Value, scene: Scene): string {
  const axisText = indicators[0]?.spec.axisText;
  return axisText?.(value, scene.request.precision) ?? priceText(value, scene);
}
