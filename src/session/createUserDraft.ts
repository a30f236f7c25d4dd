import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { currentSession } from './session';
import { useSession } from './useSession';

interface StoredDraft<Draft> {
  readonly uid: string | null;
  readonly draft: Draft;
}

/**
 * Creates a store for the content of a form that stays after its page is closed, but is shown only
 * to the user who typed it.
 */
export function createUserDraft<Draft extends object>(empty: Draft) {
  const store = createStore<StoredDraft<Draft>>(() => ({ uid: null, draft: empty }));
  const draftOf = (stored: StoredDraft<Draft>, uid: string | null) =>
    stored.uid === uid ? stored.draft : empty;
  return {
    useDraft(): Draft {
      const uid = useSession((session) => session.uid);
      return draftOf(useStore(store), uid);
    },
    changeDraft(change: (draft: Draft) => Partial<Draft>) {
      const { uid } = currentSession();
      const draft = draftOf(store.getState(), uid);
      store.setState({ uid, draft: { ...draft, ...change(draft) } });
    },
  };
}
