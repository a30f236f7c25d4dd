import type { Listed } from '@/data/markets';
import { l10nTranslate } from '@/texts';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { ChartShare } from './ChartShare';
import { pictureOfChart } from './pictureOfChart';

/** Offers a picture of the chart, as it is on screen now, to send and to save. */
export async function shareChart(chart: HTMLElement | null, listed: Listed) {
  const picture = chart && pictureOfChart(chart);
  await openSheet<void>({
    title: l10nTranslate('market_commonShare'),
    content: (close) => <ChartShare {...listed} picture={picture} onDone={() => close()} />,
  });
}
