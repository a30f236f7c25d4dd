import { useQueryClient } from '@tanstack/react-query';
import {
  type EntryChoice,
  entryChoiceLookUp,
  entryResetLookUp,
  updateCachedEntryChoice,
} from '@/data/quickEntries';
import { useIsSending } from '@/data/sending';
import { flagOrFalse } from '@/lib/read';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendAndShowOutcome } from '../sending';

const ACTION_KEY = 'quickEntries';
const PATH = '/operations/api/app_kingkong/user';

/**
 * Returns functions that change the user's shortcuts on the home page, one change at a time. They
 * show a message if the change fails, and resolve to whether it was saved.
 */
export function useChangeQuickEntries() {
  const client = useQueryClient();

  async function change(
    path: string,
    body: object,
    newChoice: Partial<EntryChoice>,
    lookUp = entryChoiceLookUp(newChoice),
  ) {
    const { uid } = currentSession();
    if (uid === null) return false;
    const outcome = await sendAndShowOutcome(
      { key: ACTION_KEY, path, body, read: flagOrFalse, lookUp },
      {
        onRefused: (_refusal, { showMessage }) =>
          showMessage(l10nTranslate('home_retryError'), 'warning'),
      },
    );
    // If the response was lost and a look-up has confirmed the change, there is no `data`.
    const isDone = outcome?.kind === 'placed' && outcome.data !== false;
    if (outcome?.kind === 'placed' && !isDone)
      showToast(l10nTranslate('home_retryError'), 'warning');
    await updateCachedEntryChoice(client, uid, isDone ? newChoice : null);
    return isDone;
  }

  return {
    isSending: useIsSending(ACTION_KEY),
    setEntries: (entryIds: readonly number[]) => change(PATH, { entryIds }, { items: entryIds }),
    setVisibleOnHome: (homeVisible: boolean) => change(PATH, { homeVisible }, { homeVisible }),
    /**
     * Restores the default shortcuts. `defaultIds` are their IDs, or empty if they aren't loaded.
     * Without them, a look-up can't check whether a reset went through if the response is missing.
     */
    reset: (defaultIds: readonly number[]) =>
      defaultIds.length > 0
        ? change(`${PATH}/reset`, {}, { items: defaultIds, homeVisible: true })
        : change(`${PATH}/reset`, {}, { homeVisible: true }, entryResetLookUp(null)),
  };
}
