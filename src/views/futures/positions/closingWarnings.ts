import type { FuturesPosition } from '@/data/futures/account';
import { loadedFuturesOrders } from '@/data/futures/orders';
import { l10nTranslate } from '@/texts';
import { showTip } from '@/ui-kit/TipSheet/showTip';

/**
 * Warns that orders and targets close the same position: once one is filled, there may be nothing
 * left for the other. Returns whether the user continues.
 */
const confirmWarning = (text: string) =>
  showTip({
    title: l10nTranslate('trade_orderTips'),
    message: l10nTranslate(text),
    confirmText: l10nTranslate('trade_confirm'),
  });

/** Returns true if no open order closes the position, or if the user continues anyway. */
export async function confirmIfHasClosingOrders({ symbol, orderSide }: FuturesPosition) {
  const { orders } = loadedFuturesOrders();
  const hasClosingOrders = orders.some(
    (order) => order.symbol === symbol && order.side !== orderSide && order.open !== 'OPEN',
  );
  return !hasClosingOrders || confirmWarning('trade_orderTipsLimit');
}

/** Returns true if the position has no targets, or if the user continues anyway. */
export async function confirmIfHasTargets({ id }: FuturesPosition) {
  const hasTargets = loadedFuturesOrders().triggers.some(({ positionId }) => positionId === id);
  return !hasTargets || confirmWarning('trade_orderTipsTpsl');
}
