import type { FuturesOrderBase } from '@/data/futures/orders';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';

/**
 * Whether a request can name this very order: nothing else may be changed in its place. What the
 * change `needs` to know of it besides isn't guessed either.
 */
export function isNamedOrTell(
  order: FuturesOrderBase,
  ...needs: readonly ('open' | 'side' | 'volume')[]
): boolean {
  const isNamed = order.isNamed && order.contractId !== 0;
  if (isNamed && needs.every((name) => order[name] !== null)) return true;
  showToast(l10nTranslate('trade_detailsMissing'));
  return false;
}
