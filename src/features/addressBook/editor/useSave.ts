import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { reloadAddressBook } from '@/data/addressBook';
import { type Action, useIsSending } from '@/data/sending';
import { usePage } from '@/navigation';
import { useText } from '@/texts';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { type Proof, sendAndTell } from '@/views/sending';

/** Saves what an editor holds, and closes it with `true` once that is certain. */
export function useSave() {
  const t = useText();
  const client = useQueryClient();
  const { close } = usePage<'/dwAddAddressScreen'>();
  const [sent, setSent] = useState('');
  return {
    isBusy: useIsSending(sent),
    /** Whatever money may follow needs a proof; a mere remark doesn't. */
    async save(change: Action<unknown>, proof?: Proof) {
      setSent(change.key);
      const isHere = watchPlace();
      const outcome = await sendAndTell({ ...change, proof }, { placed: t('common_success') });
      if (!outcome) return;
      const isSaved = outcome.kind === 'placed';
      // Whoever opened the page hears of it there, unless the user has left it before.
      if (!isSaved || !isHere()) reloadAddressBook(client);
      if (isSaved) close(true);
    },
  };
}
