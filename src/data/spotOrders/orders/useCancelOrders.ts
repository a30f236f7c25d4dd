import { useQueryClient } from '@tanstack/react-query';
import { anything } from '@/lib/read';
import { post, responseIsSuccess } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import { reloadSpotAccount } from '../reloadSpotAccount';
import type { SpotOrder } from './SpotOrder';

const askWhetherAll = () =>
  confirm({
    title: l10nTranslate('trade_cancelAll'),
    message: l10nTranslate('trade_sureCancelAll'),
    confirmText: l10nTranslate('trade_cancelAll'),
    cancelText: l10nTranslate('trade_keepOrders'),
  });

/** Both say themselves what went wrong, and bring lists and balances up to date. */
export function useCancelOrders() {
  const client = useQueryClient();

  async function send(path: string, body: object) {
    const hideLoading = showLoading();
    const result = await post(path, { body, read: anything }).finally(hideLoading);
    if (!responseIsSuccess(result)) showToast(result.msg);
    // Also after a refusal: the order may have been filled or cancelled in the meantime.
    reloadSpotAccount(client);
  }

  return {
    cancelOrder: ({ symbol, id }: Pick<SpotOrder, 'symbol' | 'id'>) =>
      send('/spot/api/order/cancel', { symbol: symbol.toLowerCase(), orderId: id }),
    /** Asks first. Without a symbol it is for the orders of all pairs. */
    async cancelAllOrders(symbol = '') {
      if (!(await askWhetherAll())) return;
      await send('/spot/api/order/cancel/all', { symbol: symbol.toLowerCase() });
    },
  };
}
