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
const FIRING_MS = 1000;

/**
 * Returns whether the price had already passed the trigger price when the order arrived. Such an
 * order isn't triggered, but waits for the price to come back.
 */
export async function hasMissedTrigger(
  id: string,
  { contractId, triggerPrice, waitsFor }: PlannedTrigger,
) {
  if (!waitsFor) return false;
  const isPassed = async () => {
    const last = await fetchLastPrice({ market: 'future', symbol: symbolOfContract(contractId) });
    const way = triggerDirection(tryParseDecimal(triggerPrice), tryParseDecimal(last));
    return way !== null && way !== waitsFor;
  };
  if (!(await isPassed())) return false;
  const loadLater = async () => {
    await new Promise((resolve) => setTimeout(resolve, FIRING_MS));
    return triggerOrderList.load();
  };
  // A failed request doesn't mean that there are no orders.
  const waiting = (await loadLater()) ?? (await loadLater()) ?? [];
  return waiting.some((order) => order.id === id) && isPassed();
}

export const watchPlannedOrder = (planned: PlannedTrigger): NewOrderWatcher => ({
  of: async (id) => ((await hasMissedTrigger(id, planned)) ? 'turned' : 'placed'),
  end() {},
});
