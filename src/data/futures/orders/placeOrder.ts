import type { Action } from '@/data/sending';
import { toDecimalOrZero } from '@/lib/decimal';
import { optional, record, textForm } from '@/lib/read';
import { type FuturesOrderBase, OrderCode } from './FuturesOrder';
import { type FuturesOrderRequest, orderBody } from './FuturesOrderRequest';
import { orderList, triggerOrderList } from './openOrders';
import { fetchFuturesOrderHistory } from './orderHistory';

const readAnswer = optional(record({ orderId: optional(textForm) }));

type PlacedOrder = ReturnType<typeof readAnswer>;

/** What tells an order from others. Of market orders the records may name another volume. */
const marksOf = (order: {
  contractId: number;
  opens: boolean;
  buys: boolean;
  price: string | null;
  volume: string | null;
}) =>
  [
    order.contractId,
    order.opens,
    order.buys,
    ...(toDecimalOrZero(order.price).isZero()
      ? []
      : [order.price, order.volume].map((one) => toDecimalOrZero(one))),
  ].join(' ');

const marksOfRequest = ({ open, buy, ...request }: FuturesOrderRequest) =>
  marksOf({ ...request, opens: open, buys: buy });

const marksOfOrder = ({ type, ...order }: FuturesOrderBase & { readonly type: number }) =>
  marksOf({
    ...order,
    price: type === OrderCode.market ? null : order.price,
    opens: order.open === 'OPEN',
    buys: order.side === 'BUY',
  });

const MOST = 100;

/** The ids of all orders since then that this request may have led to. */
async function findOrder(request: FuturesOrderRequest, since: number): Promise<string[]> {
  const [open, waiting, { data }] = await Promise.all([
    orderList.load(),
    triggerOrderList.load(),
    fetchFuturesOrderHistory(1, MOST, request.contractId),
  ]);
  const orders = [
    ...(open ?? []),
    ...(data?.orderList ?? []),
    ...(request.triggerPrice ? (waiting ?? []) : []),
  ];
  return orders
    .filter(
      (order) => (order.ctime ?? 0) >= since && marksOfOrder(order) === marksOfRequest(request),
    )
    .map(({ id }) => id);
}

/**
 * An order for `sendAndTell` or `sendOnce`, which add what the screen decides:
 * `sendAndTell({ key: 'futures order', ...placingOf(request) }, words)`
 */
export const placingOf = (request: FuturesOrderRequest): Omit<Action<PlacedOrder>, 'key'> => ({
  path: '/futures/api/order/order_create',
  body: orderBody(request),
  read: readAnswer,
  alike: marksOfRequest(request),
  find: (since) => findOrder(request, since),
});
