import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { currentSession, useSession } from '@/session';
import type { QuestionType, UploadedPhoto } from '../queries';

interface AttachedPhoto extends UploadedPhoto {
  /** Shows the photo as it is on this device. */
  readonly preview: string;
}

interface Draft {
  readonly type: QuestionType | null;
  readonly description: string;
  readonly photos: readonly AttachedPhoto[];
}

const EMPTY: Draft = { type: null, description: '', photos: [] };

interface Kept {
  readonly uid: string | null;
  readonly draft: Draft;
}

/** What was typed outlives the page, but is shown to nobody else. */
const store = createStore<Kept>(() => ({ uid: null, draft: EMPTY }));

const draftOf = (kept: Kept, uid: string | null) => (kept.uid === uid ? kept.draft : EMPTY);

export function useDraft(): Draft {
  const uid = useSession((session) => session.uid);
  return draftOf(useStore(store), uid);
}

export function changeDraft(change: (draft: Draft) => Partial<Draft>) {
  const { uid } = currentSession();
  const draft = draftOf(store.getState(), uid);
  store.setState({ uid, draft: { ...draft, ...change(draft) } });
}
