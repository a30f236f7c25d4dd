import type { Contract } from '@/data/futures/account';
import { findSymbol } from '@/data/markets';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';

/**
 * Returns the contract, which every sheet for trading needs. Tells the user if it hasn't loaded
 * yet.
 */
export function findContractOrNotify(symbol: string): Contract | undefined {
  const contract = findSymbol('future', symbol);
  if (!contract) showToast(l10nTranslate('trade_noPriceYet'));
  return contract;
}
