import { useQueryClient } from '@tanstack/react-query';
import { flag } from '@/lib/read';
import { post, responseIsSuccess } from '@/net/http';
import { currentSession, isCurrent } from '@/session';
import { type EntryChoice, entryChoiceQuery, fetchEntryChoice } from './entryQueries';

const ADDRESS = '/operations/api/app_kingkong/user';

/** The users whose last change is still under way. */
const writing = new Set<string>();

const holds = (choice: EntryChoice, wanted: Partial<EntryChoice>) =>
  Object.entries(wanted).every(
    ([name, value]) => String(choice[name as keyof EntryChoice]) === String(value),
  );

/**
 * Changes what a user has on the home page. One change at a time: each answers whether the exchange
 * has taken it, and a second one meanwhile isn't sent.
 */
export function useChangeQuickEntries() {
  const client = useQueryClient();

  async function write(path: string, body: object, wanted: Partial<EntryChoice>): Promise<boolean> {
    const session = currentSession();
    const { uid } = session;
    if (uid === null || writing.has(uid)) return false;
    writing.add(uid);
    try {
      const { queryKey } = entryChoiceQuery(uid);
      const { data, ...answer } = await post(path, { body, read: flag });
      const isSaved = responseIsSuccess(answer) && data === true;
      // Without an answer only the exchange knows what it has done.
      const found = isSaved ? null : (await fetchEntryChoice()).data;
      if (!isCurrent(session)) return false;
      // An answer that was already on its way tells of the time before.
      await client.cancelQueries({ queryKey });
      client.setQueryData(
        queryKey,
        (last) => found ?? (isSaved && last ? { ...last, ...wanted } : last),
      );
      void client.invalidateQueries({ queryKey });
      return isSaved || (found !== null && holds(found, wanted));
    } finally {
      writing.delete(uid);
    }
  }

  return {
    choose: (items: readonly number[]) => write(ADDRESS, { entryIds: items }, { items }),
    showOnHome: (homeVisible: boolean) => write(ADDRESS, { homeVisible }, { homeVisible }),
    /** Back to what everybody has who has chosen nothing. */
    reset: (usualIds: readonly number[]) =>
      write(`${ADDRESS}/reset`, {}, { items: usualIds, homeVisible: true }),
  };
}
