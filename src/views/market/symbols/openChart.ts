import { findSymbol, type Listed, reloadSymbols } from '@/data/markets';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';

/**
 * Opens the chart of a symbol that can be traded. Of one that the exchange doesn't list it opens
 * nothing, and says so: another one in its place could be bought by mistake.
 */
export async function openChart({ market, symbol }: Listed): Promise<void> {
  const isListed = () => findSymbol(market, symbol) !== undefined;
  // It may be newer than what was kept from the last run.
  const isKnown = isListed() || (await reloadSymbols(market));
  if (isListed()) await push(`/coinKline/${market}`, { symbol });
  else
    showToast(
      isKnown
        ? l10nTranslate('market_notTradable', { symbol })
        : l10nTranslate('common_networkError'),
    );
}
