import { hasMissingScript } from '@/lib/scriptLoading';

/**
 * Browsers cancel a page's requests shortly before `pagehide`, so a load that failed this recently
 * counts as interrupted.
 */
const INTERRUPTION_WINDOW_MS = 3_000;

/**
 * Reloads the page if the user left it while one of its scripts was loading, and then comes back.
 * Browsers restore such a page as it was (back/forward cache), and the script would never arrive.
 */
export function reloadIfInterrupted() {
  let wasLoading = false;
  addEventListener('pagehide', () => {
    wasLoading = hasMissingScript(INTERRUPTION_WINDOW_MS);
  });
  addEventListener('pageshow', ({ persisted }) => {
    if (persisted && wasLoading) location.reload();
  });
}
