/*
 * Paints the indicators of the main pane, then those of the panes below, and finally the latest
 * price through the main pane's plot, which gives the returned label.
 */
import { type PriceLabel, paintLatestPrice } from '../indicators/candle/paintLatestPrice';
import type { Pane, Scene } from '../scene/Scene';
import type { Pen } from './Pen';
import { Plot } from './Plot';

/** What moves with the candles. Answers where the newest price stands. */
export function paintPicture(pen: Pen, scene: Scene): PriceLabel | null {
  // Comes before the check for candles, so an empty scene leaves a blank canvas instead of the
  // previous picture.
  pen.clear();
  if (scene.candles.length === 0) return null;
  const main = paintPane(pen, scene, scene.main);
  for (const pane of scene.sub) paintPane(pen, scene, pane);
  return paintLatestPrice(main, scene.config.candle);
}

function paintPane(pen: Pen, scene: Scene, pane: Pane): Plot {
  const plot = new Plot(pen, scene, pane);
  const paint = () => {
    for (const indicator of pane.indicators) indicator.paint(plot);
  };
  if (pane === scene.main && scene.priceAxis) pen.clipped(pane.rect, paint);
  else paint();
  return plot;
}
