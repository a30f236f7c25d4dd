import { describeError, log } from '@/platform/log';
import { l10nTranslate } from '@/texts';
import { showLoading } from '../LoadingOverlay/showLoading';
import { showToast } from '../Toast/showToast';
import { createStillHereCheck } from './createStillHereCheck';
import { createSameAccountCheck } from './openOverlay';

/** A script that loads within this time needs no blocked page: nobody taps twice that quickly. */
const BLOCK_DELAY_MS = 50;

async function showLoadError(isUserWaiting: () => boolean) {
  const isAppOutdated = await import('./offerReload')
    .then(({ offerReload }) => offerReload(isUserWaiting))
    .catch(() => false);
  if (!isAppOutdated && isUserWaiting()) showToast(l10nTranslate('common_loadError'));
}

/**
 * Loads the script of a sheet or dialog, which isn't part of the first screen's script. The page is
 * blocked meanwhile, so that a second tap doesn't open it twice. Returns undefined if the user has
 * left in the meantime, or if loading fails; the user is told about a failure.
 * - `isPageBlocked`: the page is already blocked
 * - `followsUser`: opens even if the user has moved to another page, but not for another account
 * - `aboveAllPages`: opens whatever page or account is shown by then
 */
export async function loadOverlay<T>(
  load: () => Promise<T>,
  { isPageBlocked = false, followsUser = false, aboveAllPages = false } = {},
): Promise<T | undefined> {
  const isStillHere = createStillHereCheck();
  const isSameAccount = createSameAccountCheck();
  const isUserWaiting = () => aboveAllPages || (isSameAccount() && (followsUser || isStillHere()));
  let unblock: (() => void) | undefined;
  const timer = setTimeout(() => {
    if (!isPageBlocked) unblock = showLoading();
  }, BLOCK_DELAY_MS);
  try {
    const parts = await load();
    return isUserWaiting() ? parts : undefined;
  } catch (error) {
    log.error(`Loading an overlay failed: ${describeError(error)}`);
    if (isUserWaiting()) await showLoadError(isUserWaiting);
  } finally {
    clearTimeout(timer);
    unblock?.();
  }
}
