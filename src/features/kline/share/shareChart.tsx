import type { SymbolRef } from '@/data/markets';
import { l10nTranslate } from '@/texts';
import { type ChartController, chartToDataUrl } from '@/ui-kit/chart';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import type { ChartSnapshot } from './ChartPoster';
import { ChartShare } from './ChartShare';

/** Lets the user send or save a picture of the chart. */
export async function shareChart(
  symbolRef: SymbolRef,
  snapshotPromise: Promise<ChartSnapshot | null>,
) {
  const snapshot = await snapshotPromise;
  await openSheet<void>({
    title: l10nTranslate('market_commonShare'),
    padding: 'none',
    content: (close) => <ChartShare {...symbolRef} snapshot={snapshot} onDone={() => close()} />,
  });
}

/**
 * Takes a picture of the chart, together with its newest price. Returns null if there are no
 * candles yet.
 */
export async function takeChartSnapshot(
  chart: ChartController,
  element: HTMLElement | null,
): Promise<ChartSnapshot | null> {
  const picture = element && (await chartToDataUrl(element));
  return picture ? { price: chart.newestPrice, picture } : null;
}
