import { symbolOfContract } from '@/data/futures/account';
import type { NewOrderWatcher } from '@/data/live';
import { fetchLastPrice } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import { type TriggerDirection, triggerDirection } from '@/lib/futures';
import { triggerOrderList } from './openOrders';

/**
 * Planned order as it was displayed to the user. The exchange decides whether it waits for a higher
 * or a lower price, by the market price at which the order arrives.
 */
export interface PlannedTrigger {
  readonly contractId: number;
  readonly triggerPrice?: string | null;
  readonly waitsFor?: TriggerDirection | null;
}

/** Time after which the exchange has triggered an order whose trigger price was reached. */
const TRIGGER_DELAY_MS = 1000;

/**
 * Returns whether the price had already passed the trigger price when the order arrived. Such an
 * order isn't triggered, but waits for the price to come back.
 */
export async function hasMissedTrigger(
  id: string,
  { contractId, triggerPrice, waitsFor }: PlannedTrigger,
) {
  if (!waitsFor) return false;
  const hasPassed = async () => {
    const last = await fetchLastPrice({ market: 'future', symbol: symbolOfContract(contractId) });
    const direction = triggerDirection(tryParseDecimal(triggerPrice), tryParseDecimal(last));
    return direction !== null && direction !== waitsFor;
  };
  if (!(await hasPassed())) return false;
  const loadLater = async () => {
    await new Promise((resolve) => setTimeout(resolve, TRIGGER_DELAY_MS));
    return triggerOrderList.load();
  };
  // A failed request doesn't mean that there are no orders.
  const openOrders = (await loadLater()) ?? (await loadLater()) ?? [];
  return openOrders.some((order) => order.id === id) && hasPassed();
}

export const watchPlannedOrder = (planned: PlannedTrigger): NewOrderWatcher => ({
  stateOf: async (id) => ((await hasMissedTrigger(id, planned)) ? 'triggerMissed' : 'placed'),
  end() {},
});
