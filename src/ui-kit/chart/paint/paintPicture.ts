import { type PriceLabel, paintLatestPrice } from '../indicators/candle/paintLatestPrice';
import type { Pane, Scene } from '../scene/Scene';
import type { Pen } from './Pen';
import { Plot } from './Plot';
import { paintPriceLabels, paintValueLabels } from './paintAxisLabels';
import { paintGrid } from './paintGrid';

/** Everything but what follows the finger. Answers where the newest price stands. */
export function paintPicture(pen: Pen, scene: Scene): PriceLabel | null {
  const { height, width } = pen.ctx.canvas;
  pen.ctx.clearRect(0, 0, width, height);
  paintGrid(pen, scene);
  if (scene.candles.length === 0) return null;
  const { showYAxisTick } = scene.config.setting;
  const main = paintPane(pen, scene, scene.main);
  const newestPrice = paintLatestPrice(main, scene.config.candle);
  if (showYAxisTick) paintPriceLabels(pen, scene, newestPrice?.rect);
  for (const pane of scene.sub) {
    paintPane(pen, scene, pane);
    if (showYAxisTick) paintValueLabels(pen, scene, pane);
  }
  return newestPrice;
}

function paintPane(pen: Pen, scene: Scene, pane: Pane): Plot {
  const plot = new Plot(pen, scene, pane);
  pen.clipped(pane.rect, () => {
    for (const indicator of pane.indicators) indicator.paint(plot);
  });
  return plot;
}
