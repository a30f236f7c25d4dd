import type { Contract } from '@/data/futures/account';
import { findSymbol } from '@/data/markets';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';

/** What a sheet needs to know of a contract. While that is missing, the user hears why none opens. */
export function contractOrTell(symbol: string): Contract | undefined {
  const contract = findSymbol('future', symbol);
  if (!contract) showToast(l10nTranslate('trade_noPriceYet'));
  return contract;
}
