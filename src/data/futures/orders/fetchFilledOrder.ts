import { type FuturesOrder, OrderStatus } from './FuturesOrder';
import { fetchEndedOrders } from './futuresOrderHistoryQuery';

/** An order appears in the history a moment after it has left the list of open orders. */
const [TRIES, RETRY_DELAY_MS] = [5, 1000];

/**
 * Returns the record of an order that is no longer open, if it was filled. Null if it wasn't, or if
 * there is no record.
 */
export async function fetchFilledOrder({
  id,
  contractId,
}: Pick<FuturesOrder, 'id' | 'contractId'>): Promise<FuturesOrder | null> {
  for (let remainingTries = TRIES; remainingTries > 0; remainingTries--) {
    const ended = await fetchEndedOrders(contractId).catch(() => []);
    const order = ended.find((one) => one.id === id);
    if (order) return order.status === OrderStatus.filled ? order : null;
    await new Promise((resolve) => setTimeout(resolve, RETRY_DELAY_MS));
  }
  return null;
}
