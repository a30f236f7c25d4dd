import type { FuturesOrderBase } from '@/data/futures/orders';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';

/** Whether a request can name this very order: nothing else may be changed in its place. */
export function isNamedOrTell({ contractId }: FuturesOrderBase): boolean {
  if (contractId !== 0) return true;
  showToast(l10nTranslate('trade_detailsMissing'));
  return false;
}
