import { areSymbolsFresh, reloadSymbols } from '@/data/markets';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';

/**
 * Returns whether the contract sizes are up to date, without which coins can't be converted to
 * contracts. If not, reloads them and tells the user. Call this before sending any number of
 * contracts.
 */
export function hasContractSizesOrNotify(): boolean {
  if (areSymbolsFresh('future')) return true;
  void reloadSymbols('future');
  showToast(l10nTranslate('trade_contractsAwaited'));
  return false;
}
