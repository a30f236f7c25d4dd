import type { Action } from '@/data/sending';
import { sendAndShowOutcome } from '@/views/sending';
import { useReloadCopying } from './useReloadCopying';

/**
 * Returns a function that sends a copy trading action and shows its outcome. It resolves to true if
 * the exchange has confirmed the action.
 */
export function useSendCopyAction() {
  const reload = useReloadCopying();
  return async (
    action: Action<unknown>,
    messages?: Parameters<typeof sendAndShowOutcome>[1],
  ): Promise<boolean> => {
    const outcome = await sendAndShowOutcome(action, messages);
    // Also reload if the response is missing: the pages then show what the exchange has really
    // stored.
    if (outcome) void reload();
    return outcome?.kind === 'placed';
  };
}
