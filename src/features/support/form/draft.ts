/*
 * Holds the unsent question outside the components, so the form and the photo functions work on
 * the same draft.
 */
import type { AttachedPhoto } from '@/data/photos';
import { createUserDraft } from '@/session';
import type { QuestionType } from '../queries';

interface Draft {
  readonly type: QuestionType | null;
  readonly description: string;
  readonly photos: readonly AttachedPhoto[];
}

export const { useDraft, changeDraft } = createUserDraft<Draft>({
  type: null,
  description: '',
  photos: [],
});
