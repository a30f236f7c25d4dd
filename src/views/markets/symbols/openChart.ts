import type { Listed } from '@/data/markets';
import { push, replace } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { showToast } from '@/ui-kit/Toast/showToast';
import { isListed } from './isListed';

let startChart = (_: Listed) => {};

/**
 * What is to be done at the tap, before the page gets ready. The first screen has this way to a chart,
 * but nothing of the chart itself, which says so when it is there.
 */
export const provideChartStart = (start: typeof startChart) => {
  startChart = start;
};

interface ChartOptions {
  /** Instead of the page in front, such as the chart of another symbol. */
  readonly inPlace?: boolean;
}

/**
 * Opens the chart of a symbol that can be traded. Of one that the exchange doesn't list it opens
 * nothing, and says so: another one in its place could be bought by mistake.
 */
export async function openChart(
  { market, symbol }: Listed,
  { inPlace = false }: ChartOptions = {},
): Promise<void> {
  const isHere = watchPlace();
  const answer = await isListed({ market, symbol });
  // Who has gone on while the exchange was asked wants no chart any more.
  if (!isHere()) return;
  if (answer === null) return showToast(l10nTranslate('common_networkError'));
  if (!answer) return showToast(l10nTranslate('market_notTradable', { symbol }));
  startChart({ market, symbol });
  if (inPlace) replace(`/coinKline/${market}`, { symbol }, { animated: false });
  else await push(`/coinKline/${market}`, { symbol });
}
