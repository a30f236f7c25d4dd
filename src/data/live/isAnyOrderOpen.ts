import { withTimeout } from '@/lib/withTimeout';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';

/** If the response takes longer, the orders count as open. */
const TIMEOUT_MS = 1500;

/**
 * Returns whether any of these orders is still open, to decide whether to show the open orders or
 * the order history. Even a limit order may have been filled immediately. Returns true if no IDs
 * are known.
 */
export async function isAnyOrderOpen(
  ids: readonly string[],
  fetchOpenOrders: () => Promise<readonly { readonly id: string }[]>,
): Promise<boolean> {
  if (ids.length === 0) return true;
  const request = withTimeout(fetchOpenOrders(), TIMEOUT_MS).catch(() => null);
  const openOrders = await blockPageWhile(request);
  return openOrders === null || openOrders.some(({ id }) => ids.includes(id));
}
