import { withinTime } from '@/lib/withinTime';

/** Whoever waits longer looks for it himself. */
const PATIENCE_MS = 1500;

/**
 * Whether an order's record is looked at among those that wait, `fetchWaiting`: one with a limit may have
 * been filled at once.
 */
export async function isStillWaiting(
  ids: readonly string[],
  fetchWaiting: () => Promise<readonly { readonly id: string }[]>,
): Promise<boolean> {
  if (ids.length === 0) return true;
  const waiting = await withinTime(fetchWaiting(), PATIENCE_MS).catch(() => null);
  return waiting === null || waiting.some(({ id }) => ids.includes(id));
}
