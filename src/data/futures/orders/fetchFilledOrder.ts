import { pollUntilRecorded } from '@/data/live';
import { type FuturesOrder, OrderStatus } from './FuturesOrder';
import { fetchEndedOrders } from './futuresOrderHistoryQuery';

/**
 * Returns the record of an order that is no longer open, if it was filled. Null if it wasn't, or if
 * there is no record.
 */
export async function fetchFilledOrder({
  id,
  contractId,
}: Pick<FuturesOrder, 'id' | 'contractId'>): Promise<FuturesOrder | null> {
  const findOrder = async () => {
    const endedOrders = await fetchEndedOrders(contractId).catch(() => []);
    return endedOrders.find((endedOrder) => endedOrder.id === id);
  };
  const order = await pollUntilRecorded(findOrder, Boolean);
  return order?.status === OrderStatus.filled ? order : null;
}
