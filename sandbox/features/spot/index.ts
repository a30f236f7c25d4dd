import { inLanguage, type ServerText } from '../../http/inLanguage';
import { badParameter, dateField, optionalText, textField } from '../../http/readBody';
import { readPage } from '../../http/readPage';
import { forSignedIn, type Route, type SignedInCall } from '../../http/route';
import type { SandboxFeature } from '../Feature';
import { readOrderEntry } from './OrderEntry';
import { openOrdersScenario } from './openOrdersScenario';
import { fillRecord, openOrdersPayload, orderRecord } from './orderRecords';
import { OrderStatus, type SpotOrder, statusOf } from './SpotOrder';
import { spotOrdersOf } from './SpotOrders';

const requestedPage = ({ body }: SignedInCall, maxSize = 1000) =>
  readPage(body, { defaultSize: 20, maxSize });

const MAX_OPEN_ORDERS_PER_PAGE = 50;

const isOneOf = <Value>(allowed: readonly Value[], value: unknown): value is Value =>
  allowed.includes(value as Value);

/** Returns the pair that the request names. Null stands for all pairs. */
function requestedPair({ exchange, body }: Pick<SignedInCall, 'exchange' | 'body'>) {
  const symbol = optionalText(body, 'symbol');
  const pair = symbol ? exchange.markets.find('spot', symbol) : null;
  if (symbol && !pair) throw badParameter('symbol');
  return pair;
}

/**
 * Returns the orders that match the filters of the request. A missing filter matches all orders.
 */
function filteredOrders({ exchange, account, body }: SignedInCall): SpotOrder[] {
  const { type, side, status } = body;
  if (type !== undefined && !isOneOf([1, 2], type)) throw badParameter('type');
  if (side !== undefined && !isOneOf(['BUY', 'SELL'], side)) throw badParameter('side');
  if (status !== undefined && !isOneOf(Object.values(OrderStatus), status))
    throw badParameter('status');
  const pair = requestedPair({ exchange, body });
  return spotOrdersOf(exchange)
    .ordersOf(account.uid)
    .filter(
      (order) =>
        (type === undefined || (type === 1) === (order.price !== null)) &&
        (side === undefined || side === order.side) &&
        (status === undefined || status === statusOf(order)) &&
        (!pair || pair === order.pair),
    );
}

const orderListOf = (call: SignedInCall, orders: readonly SpotOrder[], maxSize?: number) => {
  const translate = (text: ServerText) => inLanguage(call, text);
  return {
    orderList: requestedPage(call, maxSize)
      .of(orders)
      .map((order) => orderRecord(order, translate)),
  };
};

/** Returns finished orders, and open orders that are partly filled. */
function history(call: SignedInCall) {
  const from = dateField(call.body, 'startDate');
  const to = dateField(call.body, 'endDate');
  // Adds 999 ms, so that an end date in whole seconds includes its last second.
  const orders = filteredOrders(call).filter(
    (order) =>
      (!order.isOpen || !order.filled.isZero()) && order.time >= from && order.time <= to + 999,
  );
  return orderListOf(call, orders);
}

function cancelOne({ exchange, account, body }: SignedInCall) {
  // Refuses requests without a symbol, although the order ID is enough to find the order.
  textField(body, 'symbol');
  spotOrdersOf(exchange).cancel(account.uid, textField(body, 'orderId'));
}

function cancelAll({ exchange, account, body }: SignedInCall) {
  const pair = requestedPair({ exchange, body });
  for (const order of spotOrdersOf(exchange).ordersOf(account.uid)) {
    if (order.isOpen && (!pair || pair === order.pair)) {
      spotOrdersOf(exchange).cancel(account.uid, order.id);
    }
  }
}

const createOrder = ({ exchange, account, body }: SignedInCall) => {
  const order = spotOrdersOf(exchange).place(account, readOrderEntry(exchange, body));
  return [order.id];
};

const routes: readonly Route[] = [
  forSignedIn('POST', '/spot/api/order/create', createOrder),
  forSignedIn('POST', '/spot/api/order/cancel', cancelOne),
  forSignedIn('POST', '/spot/api/order/cancel/all', cancelAll),
  forSignedIn('POST', '/spot/api/order/list/new/all', (call) =>
    orderListOf(
      call,
      filteredOrders(call).filter((order) => order.isOpen),
      MAX_OPEN_ORDERS_PER_PAGE,
    ),
  ),
  forSignedIn('POST', '/spot/api/order/entrust_history/new', history),
  forSignedIn('POST', '/spot/api/trade/new', (call) => {
    const pair = requestedPair(call);
    const fills = spotOrdersOf(call.exchange)
      .fillsOf(call.account.uid)
      .filter(({ order }) => !pair || order.pair === pair);
    return { count: fills.length, orderList: requestedPage(call).of(fills).map(fillRecord) };
  }),
];

export const spot: SandboxFeature = {
  routes,
  scenarios: [openOrdersScenario],
  privateChannels: [
    {
      market: 'spot',
      name: 'order',
      snapshot: (exchange, { uid }) => openOrdersPayload(spotOrdersOf(exchange).ordersOf(uid)),
    },
  ],
  everySecond: (exchange) => spotOrdersOf(exchange).match(),
};
