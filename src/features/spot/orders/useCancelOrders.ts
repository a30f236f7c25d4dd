import { type SpotOrder, useReloadSpotAccount } from '@/data/spot';
import { anything } from '@/lib/read';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendAndTell } from '@/views/sending';
import { endOfOrder, noneLeft } from '../queries';

const askWhetherAll = () =>
  confirm({
    title: l10nTranslate('trade_cancelAll'),
    message: l10nTranslate('trade_sureCancelAll'),
    confirmText: l10nTranslate('trade_cancelAll'),
    cancelText: l10nTranslate('trade_keepOrders'),
  });

/**
 * For a list that is `isSteady`: `const { cancelOrder, cancelAllOrders } = useCancelOrders()`. Both say
 * themselves what went wrong, and bring lists and balances up to date.
 */
export function useCancelOrders() {
  const reload = useReloadSpotAccount();

  async function send(
    path: string,
    body: object,
    find: (since: number) => Promise<boolean>,
  ): Promise<void> {
    const hideLoading = showLoading();
    const action = { key: `${path} ${JSON.stringify(body)}`, path, body, read: anything, find };
    const openRecords = () => push('/spotOrderScreen', { tab: 'nowOrder' });
    // Looking for a lost answer takes long: that needs no cover over the page.
    await sendAndTell({ ...action, onSearch: hideLoading }, { openRecords }).finally(hideLoading);
    // Also after a refusal: the order may have been filled or cancelled in the meantime.
    reload();
  }

  return {
    cancelOrder: async (order: SpotOrder) => {
      const body = { symbol: order.symbol.toLowerCase(), orderId: order.id };
      await send('/spot/api/order/cancel', body, async () => {
        const end = await endOfOrder(order);
        if (end === 'filled') showToast(l10nTranslate('trade_filledBefore'));
        return end !== null;
      });
    },
    /** Asks first. Without a symbol it is for the orders of all pairs. */
    async cancelAllOrders(symbol = '') {
      if (!(await askWhetherAll())) return;
      const body = { symbol: symbol.toLowerCase() };
      await send('/spot/api/order/cancel/all', body, (since) => noneLeft(symbol, since));
    },
  };
}
