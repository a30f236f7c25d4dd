import {
  cancellingAll,
  cancellingOf,
  countFuturesOrders,
  type FuturesOrder,
  type FuturesTriggerOrder,
  useReloadFuturesTrading,
} from '@/data/futures/orders';
import type { Action } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { takeBack } from '@/views/trade';
import { isNamedOrTell } from '../orders/isNamedOrTell';
import { feelOrder, soundOrder } from './signals';

/** Targets go too, and with them the protection of open positions: that is said before. */
function askWhetherAll(contractId: number | undefined) {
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
 * For a list that is `isSteady`: `const { cancelOrder, cancelAllOrders } = useCancelFuturesOrders()`. Both
 * say themselves what came of it, and bring lists and balances up to date.
 */
export function useCancelFuturesOrders() {
  const reload = useReloadFuturesTrading();

  async function send(action: Action<unknown>): Promise<void> {
    feelOrder();
    soundOrder(false);
    await takeBack(action);
    // Also after a refusal: the order may have been filled or cancelled in the meantime.
    reload();
  }

  return {
    async cancelOrder(order: FuturesOrder | FuturesTriggerOrder) {
      if (isNamedOrTell(order)) await send(cancellingOf(order));
    },
    /**
     * Takes every kind of order back, also those that aren't listed here; of one contract where it
     * is given. Asks first.
     */
    async cancelAllOrders(contractId?: number) {
      if (await askWhetherAll(contractId)) await send(cancellingAll(contractId));
    },
  };
}
