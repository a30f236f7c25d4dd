import { type Action, nameOutcome } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { heldByTap } from '@/ui-kit/LoadingOverlay/heldByTap';
import { showSearch } from '@/ui-kit/Toast/showToast';

/**
 * Called with the tap. An answer that is late is told on what holds the page, else in passing, until `end`
 * is called.
 */
export function watchLateness<T>(
  { find, mayRepeat = false, needsAnswer = false }: Action<T>,
  holds: boolean,
) {
  const tellOnCover = holds ? heldByTap(mayRepeat && !needsAnswer) : () => false;
  let end = () => {};
  return {
    end: () => end(),
    /** `searches`: the answer is lost, and its record is looked for. */
    say(searches: boolean) {
      const title = find.title();
      const text = l10nTranslate('sending_stillSearching', { title });
      // Where no record could tell, the user hears at once that nobody knows.
      if (tellOnCover(text) || (searches && !find.find)) return;
      end();
      end = showSearch(searches ? nameOutcome(title, l10nTranslate('sending_searching')) : text);
    },
  };
}
