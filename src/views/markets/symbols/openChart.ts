import type { SymbolRef } from '@/data/markets';
import { push, replace } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { showToast } from '@/ui-kit/Toast/showToast';
import { isListed } from './isListed';

let prefetchCandles = (_: SymbolRef) => {};

/**
 * Sets the function that `openChart` calls before it opens the page, to load the candles early. The
 * chart's code provides it, so that the first screen doesn't have to load that code.
 */
export const provideCandlePrefetch = (prefetch: typeof prefetchCandles) => {
  prefetchCandles = prefetch;
};

interface ChartOptions {
  /** Replaces the current page, such as the chart of another symbol. */
  readonly inPlace?: boolean;
}

/**
 * Opens the chart of a symbol. If the exchange doesn't list the symbol, only shows a message. The
 * chart of a similar symbol could make the user buy the wrong coin.
 */
export async function openChart(
  { market, symbol }: SymbolRef,
  { inPlace = false }: ChartOptions = {},
): Promise<void> {
  const isStillHere = createStillHereCheck();
  const isSymbolListed = await isListed({ market, symbol });
  // The user has gone to another page in the meantime.
  if (!isStillHere()) return;
  if (isSymbolListed === null) return showToast(l10nTranslate('common_networkError'));
  if (!isSymbolListed) return showToast(l10nTranslate('market_notTradable', { symbol }));
  prefetchCandles({ market, symbol });
  if (inPlace) replace(`/coinKline/${market}`, { symbol }, { animated: false });
  else await push(`/coinKline/${market}`, { symbol });
}
