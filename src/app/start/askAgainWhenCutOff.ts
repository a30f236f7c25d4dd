import { lacksPart } from '@/lib/markSettled';

/** A browser that leaves ends the requests of the page first. */
const JUST_NOW_MS = 3_000;

/**
 * Browsers keep a page that was left, and show it again as it was. A part of it that was on its way then
 * never comes, or has failed: a new start asks for it.
 */
export function askAgainWhenCutOff() {
  let wasLoading = false;
  addEventListener('pagehide', () => {
    wasLoading = lacksPart(JUST_NOW_MS);
  });
  addEventListener('pageshow', ({ persisted }) => {
    if (persisted && wasLoading) location.reload();
  });
}
