import type { Action } from '@/data/sending';
import { anything } from '@/lib/read';
import { OrderStatus } from './FuturesOrder';
import { orderList, triggerOrderList } from './openOrders';
import { fetchFuturesOrderHistory } from './orderHistory';

const PATH = '/futures/api/order/order_cancel_v2';
const BOTH_KINDS = { isConditionOrder: true, isStandardOrder: true };

interface Cancelled {
  readonly id: string;
  readonly contractId: number;
}

/** The whole of both lists; throws where the exchange doesn't tell. */
async function openNow() {
  const lists = await Promise.all([orderList.load(), triggerOrderList.load()]);
  return lists.flatMap((orders) => {
    if (!orders) throw new Error('open orders unknown');
    return [...orders];
  });
}

const MOST = 100;

async function wasFilled({ id, contractId }: Cancelled): Promise<boolean> {
  const { data } = await fetchFuturesOrderHistory(1, MOST, contractId);
  return data?.orderList.find((order) => order.id === id)?.status === OrderStatus.filled;
}

const actionOf = (body: object, find: Action<unknown>['find']): Action<unknown> => ({
  key: `${PATH} ${JSON.stringify(body)}`,
  path: PATH,
  body,
  read: anything,
  find,
});

/** Takes back one order of either kind. `onFilled` hears of one that was filled before. */
export const cancellingOf = (order: Cancelled, onFilled: () => void): Action<unknown> =>
  actionOf({ contractId: order.contractId, orderId: order.id, ...BOTH_KINDS }, async () => {
    if ((await openNow()).some(({ id }) => id === order.id)) return false;
    if (await wasFilled(order)) onFilled();
    return true;
  });

/** Takes back all orders, of one contract where it is given: also planned ones and targets. */
export const cancellingAll = (contractId?: number): Action<unknown> =>
  actionOf({ ...(contractId !== undefined && { contractId }), ...BOTH_KINDS }, async (since) =>
    (await openNow()).every(
      (order) =>
        (order.ctime ?? 0) >= since ||
        (contractId !== undefined && order.contractId !== contractId),
    ),
  );
