import { symbolOf } from '@/data/futures/account';
import type { OrderNews } from '@/data/live';
import { nextLastPrice } from '@/data/markets';
import { tryParseDecimal } from '@/lib/decimal';
import { type Way, wayTo } from '@/lib/futures';
import { triggerOrderList } from './openOrders';

/** A planned order as its user has read it. The exchange decides by the price of its arrival. */
export interface Planned {
  readonly contractId: number;
  readonly triggerPrice?: string | null;
  readonly waitsFor?: Way | null;
}

/** Longer than the exchange takes to carry out what the price has reached. */
const FIRING_MS = 1000;

/**
 * Whether the price had passed it when it arrived: it is still there although the price stands beyond, and
 * waits for the way back.
 */
export async function hasTurned(id: string, { contractId, triggerPrice, waitsFor }: Planned) {
  if (!waitsFor) return false;
  const isPassed = async () => {
    const last = await nextLastPrice({ market: 'future', symbol: symbolOf(contractId) });
    const way = wayTo(tryParseDecimal(triggerPrice), tryParseDecimal(last));
    return way !== null && way !== waitsFor;
  };
  if (!(await isPassed())) return false;
  const loadLater = async () => {
    await new Promise((resolve) => setTimeout(resolve, FIRING_MS));
    return triggerOrderList.load();
  };
  // A lost answer doesn't say that nothing waits.
  const waiting = (await loadLater()) ?? (await loadLater()) ?? [];
  return waiting.some((order) => order.id === id) && isPassed();
}

export const plannedNews = (planned: Planned): OrderNews => ({
  of: async (id) => ((await hasTurned(id, planned)) ? 'turned' : 'placed'),
  end() {},
});
