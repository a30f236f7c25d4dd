import {
  fetchOpenOrders,
  fetchOrderHistory,
  type SpotOrder,
  useReloadSpotAccount,
} from '@/data/spotOrders';
import { anything } from '@/lib/read';
import { push } from '@/navigation';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { useSteadyRows } from '@/ui-kit/hooks/useSteadyRows';
import { showLoading } from '@/ui-kit/LoadingOverlay/showLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendAndTell } from '@/views/sending';

const FILLED = 2;
const CANCELLED = 4;
const MOST = 100;

const askWhetherAll = () =>
  confirm({
    title: l10nTranslate('trade_cancelAll'),
    message: l10nTranslate('trade_sureCancelAll'),
    confirmText: l10nTranslate('trade_cancelAll'),
    cancelText: l10nTranslate('trade_keepOrders'),
  });

/** What has become of an order that is no longer open; null while it is. */
async function endOf({ id, symbol, ctime }: SpotOrder): Promise<number | null> {
  const time = { start: new Date(ctime - 1000), end: new Date(ctime + 1000) };
  const filter = { symbol, type: 'all', side: 'all', status: 'all', ...time } as const;
  const { data } = await fetchOrderHistory(filter, 1);
  const status = data?.items.find((order) => order.id === id)?.status;
  return status === FILLED || status === CANCELLED ? status : null;
}

async function noneLeft(symbol: string, since: number): Promise<boolean> {
  const { data } = await fetchOpenOrders({ type: 'all', side: 'all' }, 1, { size: MOST });
  const isMeant = (order: SpotOrder) => order.ctime < since && (!symbol || order.symbol === symbol);
  return data !== null && !data.items.some(isMeant);
}

/**
 * For the list on screen: `const { cancelOrder, cancelAllOrders } = useCancelOrders(orders)`. Both
 * say themselves what went wrong, and bring lists and balances up to date.
 */
export function useCancelOrders(listed: readonly SpotOrder[]) {
  const reload = useReloadSpotAccount();
  const isSteady = useSteadyRows(listed.map(({ id }) => id));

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
      // The second tap of two is meant for the order before, which has just made room.
      if (!isSteady(order.id)) return;
      const body = { symbol: order.symbol.toLowerCase(), orderId: order.id };
      await send('/spot/api/order/cancel', body, async () => {
        const end = await endOf(order);
        if (end === FILLED) showToast(l10nTranslate('trade_filledBefore'));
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
