import { exchangeSymbolOf } from '@/data/markets';
import type { LookUp } from '@/data/sending';
import { type SpotOrder, useReloadSpotAccount } from '@/data/spot';
import { anything } from '@/lib/read';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { sendCancellation } from '@/views/trade';
import { allSpotCancelledLookUp, cancelledSpotOrderLookUp } from '../cancelledOrders.lookUp';

/**
 * Orders that are cancelled: `pair` means the orders of one pair. `all` and `filtered` mean the
 * orders of all pairs; with `filtered`, the dialog warns that a filter hides some of them.
 */
type Scope = 'all' | 'pair' | 'filtered';

const confirmCancelAll = (scope: Scope) =>
  confirm({
    title: l10nTranslate('trade_cancelAll'),
    message: l10nTranslate('trade_sureCancelAll', { scope }),
    confirmText: l10nTranslate('trade_cancelAll'),
    cancelText: l10nTranslate('trade_keepOrders'),
  });

/**
 * Returns functions that cancel orders, show the outcome, and reload orders and balances. Use them
 * in lists with `ignoresTapsOnMovedRows`. Otherwise a tap can cancel the next order, which has just
 * moved up.
 */
export function useCancelOrders() {
  const reload = useReloadSpotAccount();

  async function send(
    path: string,
    body: object,
    lookUp: LookUp,
    { mayRepeat = false } = {},
  ): Promise<void> {
    const key = `${path} ${JSON.stringify(body)}`;
    await sendCancellation({ key, path, body, read: anything, lookUp, mayRepeat });
    // Needed after a refusal too, as the order may have been filled or cancelled in the meantime.
    reload();
  }

  return {
    cancelOrder: async (order: SpotOrder) => {
      const symbol = exchangeSymbolOf({ market: 'spot', symbol: order.symbol });
      const body = { symbol, orderId: order.id };
      // The order may be filled at any moment, so the user can cancel again while a response is
      // missing.
      await send('/spot/api/order/cancel', body, cancelledSpotOrderLookUp(order), {
        mayRepeat: true,
      });
    },
    /**
     * Asks for confirmation. Without `symbol`, cancels the orders of all pairs, including those
     * that a filter hides.
     */
    async cancelAllOrders({ symbol = '', isFiltered = false } = {}) {
      const scopeOfAll = isFiltered ? 'filtered' : 'all';
      if (!(await confirmCancelAll(symbol ? 'pair' : scopeOfAll))) return;
      const body = { symbol: exchangeSymbolOf({ market: 'spot', symbol }) };
      await send('/spot/api/order/cancel/all', body, allSpotCancelledLookUp(symbol));
    },
  };
}
