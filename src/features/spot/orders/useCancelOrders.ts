import { sentNameOf } from '@/data/markets';
import type { LookUp } from '@/data/sending';
import { type SpotOrder, useReloadSpotAccount } from '@/data/spot';
import { anything } from '@/lib/read';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { takeBack } from '@/views/trade';
import { findAllCancelled, findOneCancelled } from '../cancelled.lookUp';

/** Of one pair, or with those that a filter hides. */
type Scope = 'all' | 'pair' | 'filtered';

const askWhetherAll = (scope: Scope) =>
  confirm({
    title: l10nTranslate('trade_cancelAll'),
    message: l10nTranslate('trade_sureCancelAll', { scope }),
    confirmText: l10nTranslate('trade_cancelAll'),
    cancelText: l10nTranslate('trade_keepOrders'),
  });

/**
 * For a list that is `isSteady`: `const { cancelOrder, cancelAllOrders } = useCancelOrders()`. Both say
 * themselves what went wrong, and bring lists and balances up to date.
 */
export function useCancelOrders() {
  const reload = useReloadSpotAccount();

  async function send(path: string, body: object, find: LookUp, mayRepeat = false): Promise<void> {
    const key = `${path} ${JSON.stringify(body)}`;
    await takeBack({ key, path, body, read: anything, find, mayRepeat });
    // Also after a refusal: the order may have been filled or cancelled in the meantime.
    reload();
  }

  return {
    cancelOrder: async (order: SpotOrder) => {
      const symbol = sentNameOf({ market: 'spot', symbol: order.symbol });
      const body = { symbol, orderId: order.id };
      // It may be filled at any moment: nobody waits for a lost answer.
      await send('/spot/api/order/cancel', body, findOneCancelled(order), true);
    },
    /** Asks first. Without a symbol it is for the orders of all pairs, also those that a filter hides. */
    async cancelAllOrders({ symbol = '', isFiltered = false } = {}) {
      const others = isFiltered ? 'filtered' : 'all';
      if (!(await askWhetherAll(symbol ? 'pair' : others))) return;
      const body = { symbol: sentNameOf({ market: 'spot', symbol }) };
      await send('/spot/api/order/cancel/all', body, findAllCancelled(symbol));
    },
  };
}
