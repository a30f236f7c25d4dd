import type { FuturesPosition } from '@/data/futures/account';
import { openFuturesOrders } from '@/data/futures/orders';
import { l10nTranslate } from '@/texts';
import { showTip } from '@/ui-kit/TipSheet/showTip';

/** Both take from what can be closed: the second may find nothing left. */
const warn = (text: string) =>
  showTip({
    title: l10nTranslate('trade_orderTips'),
    message: l10nTranslate(text),
    confirmText: l10nTranslate('trade_confirm'),
  });

/** True when there is nothing to warn of, or the user goes on. */
export async function warnOfClosingOrders({ symbol, orderSide }: FuturesPosition) {
  const { orders } = openFuturesOrders();
  const isClosing = orders.some(
    (order) => order.symbol === symbol && order.side !== orderSide && order.open !== 'OPEN',
  );
  return !isClosing || warn('trade_orderTipsLimit');
}

export async function warnOfTargets({ id }: FuturesPosition) {
  const hasTargets = openFuturesOrders().triggers.some(({ positionId }) => positionId === id);
  return !hasTargets || warn('trade_orderTipsTpsl');
}
