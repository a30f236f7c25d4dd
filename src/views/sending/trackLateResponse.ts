import { type Action, joinTitleAndText } from '@/data/sending';
import { l10nTranslate } from '@/texts';
import { prepareLateRequestNotice } from '@/ui-kit/LoadingOverlay/prepareLateRequestNotice';
import { showCheckingToast } from '@/ui-kit/Toast/showToast';

/**
 * Shows a message if the response is late: on the overlay that locks the page, or as a toast until
 * `end` is called. Must be called in the event handler of the tap.
 */
export function trackLateResponse<T>(
  { lookUp, mayRepeat = false, needsResponse = false }: Action<T>,
  locksPage: boolean,
) {
  const showOnOverlay = locksPage
    ? prepareLateRequestNotice({ mayRepeat: mayRepeat && !needsResponse })
    : () => false;
  let end = () => {};
  return {
    end: () => end(),
    /** `isSearching` is true if the response is missing and the records are being checked. */
    show({ isSearching }: { readonly isSearching: boolean }) {
      const title = lookUp.title();
      const text = l10nTranslate('sending_stillSearching', { title });
      // If no record could show the outcome, it is reported as unknown immediately.
      if (showOnOverlay(text) || (isSearching && !lookUp.find)) return;
      end();
      end = showCheckingToast(
        isSearching ? joinTitleAndText(title, l10nTranslate('sending_searching')) : text,
      );
    },
  };
}
