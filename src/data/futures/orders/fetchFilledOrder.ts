import { type FuturesOrder, OrderStatus } from './FuturesOrder';
import { fetchEndedOrders } from './futuresOrderHistoryQuery';

/** An order appears in the history a moment after it has left the list of open orders. */
const [TRIES, PAUSE_MS] = [5, 1000];

/**
 * Returns the record of an order that is no longer open, if it was filled. Null if it wasn't, or if
 * there is no record.
 */
export async function fetchFilledOrder({
  id,
  contractId,
}: Pick<FuturesOrder, 'id' | 'contractId'>): Promise<FuturesOrder | null> {
  for (let left = TRIES; left > 0; left--) {
    const ended = await fetchEndedOrders(contractId).catch(() => []);
    const order = ended.find((one) => one.id === id);
    if (order) return order.status === OrderStatus.filled ? order : null;
    await new Promise((resolve) => setTimeout(resolve, PAUSE_MS));
  }
  return null;
}
