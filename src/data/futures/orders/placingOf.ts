import type { Action } from '@/data/sending';
import { optional, record, textForm } from '@/lib/read';
import { type FuturesOrderRequest, orderBody } from './FuturesOrderRequest';
import { findOrder } from './orders.lookUp';

const readAnswer = optional(record({ orderId: optional(textForm) }));

type PlacedOrder = ReturnType<typeof readAnswer>;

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
