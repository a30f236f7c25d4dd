import type { Action } from '@/data/sending';
import { sendAndTell } from '@/views/sending';
import { useReloadCopying } from './useReloadCopying';

/** Sends what changes something in copy trading. Answers whether it is certain to be done. */
export function useSendCopying() {
  const reload = useReloadCopying();
  return async (
    action: Action<unknown>,
    words?: Parameters<typeof sendAndTell>[1],
  ): Promise<boolean> => {
    const outcome = await sendAndTell(action, words);
    // After a lost answer too: what the pages then show is what is certain.
    if (outcome) void reload();
    return outcome?.kind === 'placed';
  };
}
