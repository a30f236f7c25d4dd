import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { reloadAddressBook } from '@/data/addressBook';
import { type Action, useIsSending } from '@/data/sending';
import { usePage } from '@/navigation';
import { useText } from '@/texts';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { sendAndShowOutcome, type Verification } from '@/views/sending';

/**
 * Saves the content of an editor, and closes its page with the result `true` once the exchange has
 * confirmed it.
 */
export function useSave() {
  const t = useText();
  const client = useQueryClient();
  const { close } = usePage<'/dwAddAddressScreen'>();
  const [sentKey, setSentKey] = useState('');
  return {
    isBusy: useIsSending(sentKey),
    /**
     * Pass `verification` for changes that affect where money can be sent. Changing only a remark
     * needs no verification.
     */
    async save(action: Action<unknown>, verification?: Verification) {
      setSentKey(action.key);
      const isStillHere = createStillHereCheck();
      const outcome = await sendAndShowOutcome(
        { ...action, verification },
        { placed: t('common_success') },
      );
      if (!outcome) return;
      const isSaved = outcome.kind === 'placed';
      // After a successful save, the page that opened the editor reloads the address book. Reload
      // it here if saving failed, or if the user has already left the editor.
      if (!isSaved || !isStillHere()) reloadAddressBook(client);
      if (isSaved) close(true);
    },
  };
}
