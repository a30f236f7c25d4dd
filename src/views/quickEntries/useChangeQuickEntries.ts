import { useQueryClient } from '@tanstack/react-query';
import {
  type EntryChoice,
  findEntryChoice,
  findUnknownReset,
  showEntryChoice,
} from '@/data/quickEntries';
import { useIsSending } from '@/data/sending';
import { flagOrFalse } from '@/lib/read';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { sendAndTell } from '../sending';

const CHANGE = 'quickEntries';
const ADDRESS = '/operations/api/app_kingkong/user';

/**
 * Changes what a user has on the home page, one change at a time. Each says what went wrong, and answers
 * whether the change holds.
 */
export function useChangeQuickEntries() {
  const client = useQueryClient();

  async function change(
    path: string,
    body: object,
    wanted: Partial<EntryChoice>,
    find = findEntryChoice(wanted),
  ) {
    const { uid } = currentSession();
    if (uid === null) return false;
    const outcome = await sendAndTell(
      { key: CHANGE, path, body, read: flagOrFalse, find },
      { onRefused: (_refusal, { say }) => say(l10nTranslate('home_retryError'), 'warning') },
    );
    // What was found after a lost answer has no data, and holds.
    const isDone = outcome?.kind === 'placed' && outcome.data !== false;
    if (outcome?.kind === 'placed' && !isDone)
      showToast(l10nTranslate('home_retryError'), 'warning');
    await showEntryChoice(client, uid, isDone ? wanted : null);
    return isDone;
  }

  return {
    isSending: useIsSending(CHANGE),
    choose: (items: readonly number[]) => change(ADDRESS, { entryIds: items }, { items }),
    showOnHome: (homeVisible: boolean) => change(ADDRESS, { homeVisible }, { homeVisible }),
    /** Back to what everybody has who has chosen nothing. Without `usualIds` nobody knows yet what that is. */
    reset: (usualIds: readonly number[]) =>
      usualIds.length > 0
        ? change(`${ADDRESS}/reset`, {}, { items: usualIds, homeVisible: true })
        : change(`${ADDRESS}/reset`, {}, { homeVisible: true }, findUnknownReset(null)),
  };
}
