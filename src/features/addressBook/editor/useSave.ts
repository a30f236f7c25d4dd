import { useQueryClient } from '@tanstack/react-query';
import { ADDRESS_BOOK, reloadAddressBook } from '@/data/addressBook';
import { type Action, useIsSending } from '@/data/sending';
import { usePage } from '@/navigation';
import { useText } from '@/texts';
import { useLatest } from '@/ui-kit/hooks/useLatest';
import { type Proof, sendAndTell } from '@/views/sending';

/**
 * Saves what an editor holds, and closes it with `true` once that is certain, unless something else has
 * been `entered` since.
 */
export function useSave(entered: unknown) {
  const t = useText();
  const client = useQueryClient();
  const { close, isStillHere } = usePage<'/dwAddAddressScreen'>();
  const latest = useLatest(JSON.stringify(entered));
  return {
    isBusy: useIsSending(ADDRESS_BOOK),
    /** Whatever money may follow needs a proof; a mere remark doesn't. */
    async save(change: Action<unknown>, proof?: Proof) {
      const sent = latest.current;
      const outcome = await sendAndTell({ ...change, proof }, { placed: t('common_success') });
      // Whoever opened the page hears of it there, unless the user has gone on already.
      const isSame = isStillHere() && latest.current === sent;
      if (outcome?.kind === 'placed' && isSame) close(true);
      else if (outcome) reloadAddressBook(client);
    },
  };
}
