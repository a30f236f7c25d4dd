import type { SymbolRef } from '@/data/markets';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { isListed } from './isListed';

/**
 * Shows a message if the exchange doesn't list a symbol that a link names, to explain why the page
 * shows another one.
 */
export async function warnIfUnlisted(symbolRef: SymbolRef, textKey = 'market_notListed') {
  if (symbolRef.symbol !== '' && (await isListed(symbolRef)) === false)
    showToast(l10nTranslate(textKey));
}
