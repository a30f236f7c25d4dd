import { withinTime } from '@/lib/withinTime';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';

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
  const asked = withinTime(fetchWaiting(), PATIENCE_MS).catch(() => null);
  const waiting = await whileLoading(asked);
  return waiting === null || waiting.some(({ id }) => ids.includes(id));
}
