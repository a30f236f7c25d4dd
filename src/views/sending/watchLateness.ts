import type { Action } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { heldByTap } from '@/ui-kit/LoadingOverlay/heldByTap';
import { showToast } from '@/ui-kit/Toast/showToast';

/** Called with the tap. An answer that is late is told on what holds the page, else in passing. */
export function watchLateness<T>(
  { find, mayRepeat = false, needsAnswer = false }: Action<T>,
  holds: boolean,
) {
  const tellOnCover = holds ? heldByTap(mayRepeat && !needsAnswer) : () => false;
  return (searches: boolean) => {
    const text = l10nTranslate('sending_stillSearching', { title: find.title() });
    if (tellOnCover(text)) return;
    if (!searches) showToast(text, 'info');
    // Where no record could tell, the user hears at once that nobody knows.
    else if (find.find) showToast(l10nTranslate('sending_searching'), 'info');
  };
}
