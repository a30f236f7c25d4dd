import type { FuturesOrderBase } from '@/data/futures/orders';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';

/**
 * Returns whether all details are known that a request to change this order must contain: its ID
 * and contract, and the `requiredFields`. Otherwise tells the user. Nothing is guessed, as the
 * request could change another order.
 */
export function hasDetailsOrNotify(
  order: FuturesOrderBase,
  ...requiredFields: readonly ('open' | 'side' | 'volume')[]
): boolean {
  const hasIds = order.hasOrderId && order.contractId !== 0;
  if (hasIds && requiredFields.every((name) => order[name] !== null)) return true;
  showToast(l10nTranslate('trade_detailsMissing'));
  return false;
}
