import type { Listed } from '@/data/markets';
import { l10nTranslate } from '@/texts';
import type { ChartController } from '@/ui-kit/chart';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import type { ChartMoment } from './ChartPoster';
import { ChartShare } from './ChartShare';

/** Offers a picture of the chart, as it is on screen now, to send and to save. */
export async function shareChart(
  chart: ChartController,
  element: HTMLElement | null,
  listed: Listed,
) {
  const moment = element && (await momentOf(chart, element));
  await openSheet<void>({
    title: l10nTranslate('market_commonShare'),
    padding: 'none',
    content: (close) => <ChartShare {...listed} moment={moment} onDone={() => close()} />,
  });
}

/** What is drawn and the price that it shows; null before there are any candles. */
async function momentOf(chart: ChartController, element: HTMLElement): Promise<ChartMoment | null> {
  // The chart draws in the same frame, before.
  await new Promise(requestAnimationFrame);
  const price = chart.newestPrice;
  const picture = pictureOf([...element.querySelectorAll('canvas')]);
  return picture ? { price, picture } : null;
}

/** Layers as one picture, as an address. */
function pictureOf(layers: readonly HTMLCanvasElement[]): string | null {
  const [first] = layers;
  const whole = document.createElement('canvas');
  const context = whole.getContext('2d');
  if (!first?.width || !context) return null;
  whole.width = first.width;
  whole.height = first.height;
  for (const layer of layers) context.drawImage(layer, 0, 0);
  return whole.toDataURL();
}
