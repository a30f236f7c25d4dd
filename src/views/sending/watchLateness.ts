import type { Action } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { heldByTap } from '@/ui-kit/LoadingOverlay/showLoading';
import { showToast } from '@/ui-kit/Toast/showToast';

/** `searches`: the answer is lost, and its record is looked for. */
export type SayLate = (searches: boolean) => void;

/** Called with the tap. Answers how to say that its request is late: on what holds its page, else in passing. */
export function watchLateness<T>({ find, ...action }: Action<T>): SayLate {
  const { isTap = true, pause = 0, mayRepeat = false, needsAnswer = false } = action;
  const leavesWhileOneTypes = !isTap && pause > 0;
  const tellOnCover = leavesWhileOneTypes
    ? () => false
    : heldByTap({ mayRepeat: mayRepeat && !needsAnswer });
  return (searches) => {
    const text = l10nTranslate('sending_stillSearching', { title: find.title() });
    if (tellOnCover(text)) return;
    if (!searches) showToast(text, 'info');
    // Where no record could tell, the user hears at once that nobody knows.
    else if (find.find) showToast(l10nTranslate('sending_searching'), 'info');
  };
}
