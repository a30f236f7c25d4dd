import { list, orElse, textForm } from '@/lib/read';
import { type ApiResult, post, responseIsSuccess } from '@/net/http';
import { currentSession, isCurrent } from '@/session';
import { beginSearch, noteOwnOrders, type SearchEnd } from './findLostOrder';
import type { OrderRequest } from './orderRequest';

export type OrderOutcome = SearchEnd | { readonly kind: 'refused'; readonly message: string };

/** No answer, one that can't be read, and trouble behind the exchange's gate: it may have the order. */
const mayHaveArrived = ({ code }: ApiResult<unknown>) => code === '-1' || /^5\d\d$/.test(code);

/**
 * Sends an order, once. When the answer is lost the order is looked for among the user's orders;
 * `onSearch` is called before.
 */
export async function sendOrder(
  request: OrderRequest,
  onSearch: () => void,
): Promise<OrderOutcome> {
  const session = currentSession();
  const search = beginSearch(request);
  const result = await post('/spot/api/order/create', {
    body: request,
    read: orElse(list(textForm), []),
  });
  if (responseIsSuccess(result)) {
    noteOwnOrders(result.data ?? []);
    return { kind: 'placed' };
  }
  if (!mayHaveArrived(result)) return { kind: 'refused', message: result.msg };
  // The next user has nothing to do with it.
  if (!isCurrent(session)) return { kind: 'unknown' };
  onSearch();
  return search();
}
