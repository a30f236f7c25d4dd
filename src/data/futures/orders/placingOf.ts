import type { Action } from '@/data/sending';
import { isRecord, type Reader, textOrEmpty } from '@/lib/read';
import { type FuturesOrderRequest, orderBody } from './FuturesOrderRequest';
import { findOrder } from './orders.lookUp';

interface PlacedOrder {
  /** Empty where the exchange doesn't name it. */
  readonly orderId: string;
}

/** The id comes in a record, or alone. Whatever else comes with a success, the order is placed. */
const readAnswer: Reader<PlacedOrder> = (value) => {
  const id = isRecord(value) ? value.orderId : value;
  return { orderId: typeof id === 'boolean' ? '' : textOrEmpty(id) };
};

/**
 * An order for `sendAndTell` or `sendOnce`, which add what the screen decides:
 * `sendAndTell({ key: 'futures order', ...placingOf(request) }, words)`
 */
export const placingOf = (request: FuturesOrderRequest): Omit<Action<PlacedOrder>, 'key'> => ({
  path: '/futures/api/order/order_create',
  body: orderBody(request),
  read: readAnswer,
  find: findOrder(request),
});
