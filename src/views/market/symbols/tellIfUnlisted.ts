import { findSymbol, type Listed, reloadSymbols } from '@/data/markets';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';

/** Links can name a symbol that the exchange doesn't list: says why another one is shown. */
export async function tellIfUnlisted({ market, symbol }: Listed, text = 'market_notListed') {
  const isListed = () => findSymbol(market, symbol) !== undefined;
  // It may be newer than what was kept from the last run.
  if (symbol === '' || isListed() || !(await reloadSymbols(market)) || isListed()) return;
  showToast(l10nTranslate(text));
}
