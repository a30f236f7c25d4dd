import type { Listed } from '@/data/markets';
import { l10nTranslate } from '@/texts';
import { type ChartController, pictureOf } from '@/ui-kit/chart';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import type { ChartMoment } from './ChartPoster';
import { ChartShare } from './ChartShare';

/** Offers a picture of the chart, as it is on screen now, to send and to save. */
export async function shareChart(listed: Listed, chart: Promise<ChartMoment | null>) {
  const moment = await chart;
  await openSheet<void>({
    title: l10nTranslate('market_commonShare'),
    padding: 'none',
    content: (close) => <ChartShare {...listed} moment={moment} onDone={() => close()} />,
  });
}

/** What is drawn and the price that it shows; null before there are any candles. */
export async function momentOf(
  chart: ChartController,
  element: HTMLElement | null,
): Promise<ChartMoment | null> {
  const picture = element && (await pictureOf(element));
  return picture ? { price: chart.newestPrice, picture } : null;
}
