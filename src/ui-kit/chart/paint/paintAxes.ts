import { formatNumberText } from '../numberText';
import { gridRows } from '../scene/gridRows';
import type { Pane, Scene } from '../scene/Scene';
import type { Rect, Value } from '../units';
import type { Pen } from './Pen';
import { chartLabelHeight, drawTextLabel } from './textLabel';

export const priceText = (price: number | string | undefined, { request }: Scene) =>
  formatNumberText(price, request.precision, { thousands: true });

/** The numbers along the right edge, but for those that would touch what is written there. */
export function paintAxes(pen: Pen, scene: Scene, taken: Rect | null) {
  if (!scene.config.setting.showYAxisTick) return;
  paintPrices(pen, scene, taken);
  for (const pane of scene.sub) paintValues(pen, scene, pane);
}

/** The prices of the grid lines. */
function paintPrices(pen: Pen, scene: Scene, taken: Rect | null) {
  const { area, rect, scale } = scene.main;
  const label = scene.config.setting.ticksText;
  const height = chartLabelHeight(label);
  let above = Number.NEGATIVE_INFINITY;
  for (const y of gridRows(rect, scene.config.grid.vertical.count)) {
    const top = Math.max(rect.top, y - height);
    if (top < above || (taken && top < taken.bottom && top + height > taken.top)) continue;
    above = top + height;
    const text = priceText(scale.valueAt(y), scene);
    drawTextLabel(pen, text, label, { anchor: { x: area.right, y: top }, direction: 'rtl' });
  }
}

/** The top, the middle and the bottom of a pane below the candles, where there is anything. */
function paintValues(pen: Pen, scene: Scene, pane: Pane) {
  const { area, rect, scale } = pane;
  if (scale.range.min === scale.range.max) return;
  const label = scene.config.setting.ticksText;
  const height = chartLabelHeight(label);
  const middle = (area.top + area.bottom) / 2;
  const places = [
    [area.top, (rect.top + area.top - height) / 2],
    [middle, middle - height],
    [area.bottom, area.bottom - height],
  ] as const;
  for (const [y, top] of places) {
    const text = axisTextOf(pane, scale.valueAt(y), scene);
    const anchor = { x: area.right, y: top };
    drawTextLabel(pen, text, label, { anchor, direction: 'rtl', bounds: rect });
  }
}

/** A value as the numbers along the edge of its pane are written. */
export function axisTextOf({ indicators }: Pane, value: Value, scene: Scene): string {
  const axisText = indicators[0]?.spec.axisText;
  return axisText?.(value, scene.request.precision) ?? priceText(value, scene);
}
