import { areSymbolsFresh, reloadSymbols } from '@/data/markets';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';

/**
 * For whatever leaves counted in contracts: whether it is certain how many coins one has. Until it is,
 * the user hears why nothing leaves.
 */
export function sizesOrTell(): boolean {
  if (areSymbolsFresh('future')) return true;
  void reloadSymbols('future');
  showToast(l10nTranslate('trade_contractsAwaited'));
  return false;
}
