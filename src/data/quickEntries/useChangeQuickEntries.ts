import { useQueryClient } from '@tanstack/react-query';
import { flag } from '@/lib/read';
import { type ApiResult, post, responseIsSuccess } from '@/net/http';
import { currentSession, isCurrent } from '@/session';
import { type EntryChoice, entryChoiceQuery, fetchEntryChoice } from './entryQueries';

let isWriting = false;

const isDone = ({ data, ...answer }: ApiResult<boolean>) =>
  responseIsSuccess(answer) && data === true;

/**
 * Changes what a user has on the home page. One change at a time: each answers whether the exchange
 * has taken it, and a second one meanwhile isn't sent.
 */
export function useChangeQuickEntries() {
  const client = useQueryClient();

  async function write(send: () => Promise<EntryChoice | null>): Promise<boolean> {
    const session = currentSession();
    if (isWriting || session.uid === null) return false;
    isWriting = true;
    try {
      const { queryKey } = entryChoiceQuery(session.uid);
      const choice = await send();
      if (!choice || !isCurrent(session)) return false;
      // An answer that was already on its way tells of the time before.
      await client.cancelQueries({ queryKey });
      client.setQueryData(queryKey, choice);
      void client.invalidateQueries({ queryKey });
      return true;
    } finally {
      isWriting = false;
    }
  }

  const lastChoice = () =>
    client.getQueryData(entryChoiceQuery(currentSession().uid ?? '').queryKey);

  const save = (
    body: { readonly entryIds: readonly number[] } | { readonly homeVisible: boolean },
  ) => post('/operations/api/app_kingkong/user', { body, read: flag }).then(isDone);

  return {
    choose: (ids: readonly number[]) =>
      write(async () => {
        const isSaved = await save({ entryIds: ids });
        return isSaved ? { homeVisible: lastChoice()?.homeVisible ?? true, items: ids } : null;
      }),
    showOnHome: (homeVisible: boolean) =>
      write(async () => {
        const last = lastChoice();
        return last && (await save({ homeVisible })) ? { ...last, homeVisible } : null;
      }),
    /** Back to what everybody has who has chosen nothing. */
    reset: (usualIds: readonly number[]) =>
      write(async () => {
        const answer = await post('/operations/api/app_kingkong/user/reset', {
          body: {},
          read: flag,
        });
        if (!isDone(answer)) return null;
        return (await fetchEntryChoice()).data ?? { homeVisible: true, items: usualIds };
      }),
  };
}
