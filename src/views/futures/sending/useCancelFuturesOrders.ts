import {
  cancelAllFuturesOrdersAction,
  cancelFuturesOrderAction,
  countFuturesOrders,
  type FuturesOrder,
  type FuturesTriggerOrder,
  useReloadFuturesTrading,
} from '@/data/futures/orders';
import type { Action } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { sendCancellation } from '@/views/trade';
import { hasDetailsOrNotify } from '../orders/hasDetailsOrNotify';
import { playOrderSound, vibrateForOrder } from './orderFeedback';

/**
 * Asks the user before all orders are cancelled. The message includes the number of targets, as
 * open positions lose their protection.
 */
function confirmCancelAll(contractId: number | undefined) {
  const scope = contractId === undefined ? 'all' : 'contract';
  const counts = countFuturesOrders(contractId);
  return confirm({
    title: l10nTranslate('trade_orderCancelAll'),
    message: counts
      ? l10nTranslate('trade_cancelAllCounted', { scope, ...counts })
      : l10nTranslate('trade_cancelAllUncounted', { scope }),
    confirmText: l10nTranslate('trade_orderCancelAll'),
    cancelText: l10nTranslate('trade_keepOrders'),
  });
}

/**
 * Returns functions that cancel orders, tell the user the outcome, and reload lists and balances.
 * The `VirtualList` of orders must have `ignoresTapsOnMovedRows`: when an order disappears, the
 * next one moves up, and a second tap would cancel that one.
 */
export function useCancelFuturesOrders() {
  const reload = useReloadFuturesTrading();

  async function send(action: Action<unknown>): Promise<void> {
    vibrateForOrder();
    playOrderSound('falling');
    await sendCancellation(action);
    // Also after a refusal: the order may have been filled or cancelled in the meantime.
    reload();
  }

  return {
    async cancelOrder(order: FuturesOrder | FuturesTriggerOrder) {
      if (hasDetailsOrNotify(order)) await send(cancelFuturesOrderAction(order));
    },
    /**
     * Cancels orders of all kinds, even those that aren't in the current list. With `contractId`,
     * only those of that contract. Asks the user first.
     */
    async cancelAllOrders(contractId?: number) {
      if (await confirmCancelAll(contractId)) await send(cancelAllFuturesOrdersAction(contractId));
    },
  };
}
