import { type FuturesOrder, OrderStatus } from './FuturesOrder';
import { fetchEndedOrders } from './orderHistory';

/** The record of an order comes a little after it has gone from those that wait. */
const [TRIES, PAUSE_MS] = [5, 1000];

/** Of an order that doesn't wait any more: its record, if it was filled. Null also where nobody knows. */
export async function filledOrder({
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
