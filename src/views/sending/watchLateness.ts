import type { Action } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { heldByTap } from '@/ui-kit/LoadingOverlay/showLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import type { Named } from './tellOutcome';

/** `searches`: the answer is lost, and its record is looked for. */
export type SayLate = (searches: boolean) => void;

interface Lateness {
  /** Says that the request is late: on what holds its page, else in passing. */
  readonly sayLate: SayLate;
  readonly named: Named;
  /** Whether "Checking: …" was said in passing: its user waits to hear the end of it. */
  readonly isAwaited: () => boolean;
}

/** Called with the tap. */
export function watchLateness<T>(
  { find, mayRepeat = false, needsAnswer = false }: Action<T>,
  { isHere, holds }: { readonly isHere: () => boolean; readonly holds: boolean },
): Lateness {
  const tellOnCover = holds ? heldByTap({ mayRepeat: mayRepeat && !needsAnswer }) : () => false;
  let isLate = false;
  let isAwaited = false;
  return {
    sayLate(searches) {
      isLate = true;
      const text = l10nTranslate('sending_stillSearching', { title: find.title() });
      if (tellOnCover(text)) return;
      isAwaited = true;
      if (!searches) showToast(text, 'info');
      // Where no record could tell, the user hears at once that nobody knows.
      else if (find.find) showToast(l10nTranslate('sending_searching'), 'info');
    },
    named: (text) => (text && (isLate || !isHere()) ? `${find.title()}: ${text}` : text),
    isAwaited: () => isAwaited,
  };
}
