import { errorText, log } from '@/platform/log';
import { l10nTranslate } from '@/texts';
import { showLoading } from '../LoadingOverlay/showLoading';
import { showToast } from '../Toast/showToast';

/** Quicker than anybody taps twice. */
const PATIENCE_MS = 50;

/**
 * Sheets and dialogs are no part of the first screen's script. While one is fetched, a second tap
 * opens no second one; when it can't be had, the user is told. `isHeld`: the page is still already.
 */
export async function loadOverlay<T>(
  load: () => Promise<T>,
  { isHeld = false } = {},
): Promise<T | undefined> {
  let hide: (() => void) | undefined;
  const timer = setTimeout(() => {
    if (!isHeld) hide = showLoading();
  }, PATIENCE_MS);
  try {
    return await load();
  } catch (error) {
    log.error(`An overlay can't be loaded: ${errorText(error)}`);
    showToast(l10nTranslate('common_loadError'));
  } finally {
    clearTimeout(timer);
    hide?.();
  }
}
