import type { Action } from '@/data/sending';
import { isRecord, type Reader, textOrEmpty } from '@/lib/read';
import { type FuturesOrderRequest, orderBody } from './FuturesOrderRequest';
import { futuresOrderLookUp } from './orders.lookUp';

interface PlacedOrder {
  /** Empty if the exchange doesn't send it. */
  readonly orderId: string;
}

/**
 * The exchange sends the ID either in a record or on its own. Whatever else a successful response
 * contains, the order is placed.
 */
const readPlacedOrder: Reader<PlacedOrder> = (value) => {
  const id = isRecord(value) ? value.orderId : value;
  return { orderId: typeof id === 'boolean' ? '' : textOrEmpty(id) };
};

/**
 * Returns the action that places an order. The caller adds what depends on the screen:
 * `sendAndShowOutcome({ key: 'futures order', ...placeFuturesOrderAction(request) }, messages)`.
 */
export const placeFuturesOrderAction = (
  request: FuturesOrderRequest,
): Omit<Action<PlacedOrder>, 'key'> => ({
  path: '/futures/api/order/order_create',
  body: orderBody(request),
  read: readPlacedOrder,
  lookUp: futuresOrderLookUp(request),
});
