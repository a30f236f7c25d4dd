import type { AttachedPhoto } from '@/data/photos';
import { ownDraft } from '@/session';
import type { QuestionType } from '../queries';

interface Draft {
  readonly type: QuestionType | null;
  readonly description: string;
  readonly photos: readonly AttachedPhoto[];
}

export const { useDraft, changeDraft } = ownDraft<Draft>({
  type: null,
  description: '',
  photos: [],
});
