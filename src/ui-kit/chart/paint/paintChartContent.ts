import type { ChartOverlay } from '../ChartOverlay';
import { type PriceLabel, paintLatestPrice } from '../indicators/candle/paintLatestPrice';
import type { Pane, Scene } from '../scene/Scene';
import type { Pen } from './Pen';
import { Plot } from './Plot';
import { legendsOf, paintLegends } from './paintLegends';
import { paintValueAxes } from './paintValueAxes';

interface ContentOptions {
  readonly hasCross: boolean;
  readonly overlay: ChartOverlay | null;
}

/**
 * Paints everything except the grid and the crosshair on a single canvas: for the browser, each
 * canvas that changes is as much work as painting the candles. Returns the label of the latest
 * price.
 */
export function paintChartContent(
  pen: Pen,
  scene: Scene,
  { hasCross, overlay }: ContentOptions,
): PriceLabel | null {
  pen.clear();
  const newest = scene.candles.length - 1;
  if (newest < 0) return null;
  const main = paintPane(pen, scene, scene.main);
  for (const pane of scene.sub) paintPane(pen, scene, pane);
  const overlayTexts = overlay ? pen.clipped(scene.main.rect, () => overlay.paint(pen, scene)) : [];
  const label = paintLatestPrice(main, scene.config.candle);
  const legends = legendsOf(pen, scene, newest);
  // While the crosshair is shown, the legends of its candle are painted in the same place.
  if (!hasCross) paintLegends(pen, legends);
  const labels = [...(label ? [label] : []), ...legends].map(({ rect }) => rect);
  paintValueAxes(pen, scene, [...labels, ...overlayTexts]);
  return label;
}

function paintPane(pen: Pen, scene: Scene, pane: Pane): Plot {
  const plot = new Plot(pen, scene, pane);
  const paint = () => {
    for (const indicator of pane.indicators) indicator.paint(plot);
  };
  if (pane === scene.main && scene.manualPriceRange) pen.clipped(pane.rect, paint);
  else paint();
  return plot;
}
