import { errorText, log } from '@/platform/log';
import { l10nTranslate } from '@/texts';
import { showLoading } from '../LoadingOverlay/showLoading';
import { showToast } from '../Toast/showToast';
import { watchAccount } from './openOverlay';
import { watchPlace } from './watchPlace';

/** Quicker than anybody taps twice. */
const PATIENCE_MS = 50;

async function tellOfLoss(isWanted: () => boolean) {
  const loading = import('./offerReload').then(({ offerReload }) => offerReload(isWanted));
  const isExplained = await loading.catch(() => false);
  if (!isExplained && isWanted()) showToast(l10nTranslate('common_loadError'));
}

/**
 * Sheets and dialogs are no part of the first screen's script. While one is fetched, a second tap
 * opens no second one; when it can't be had, the user is told. Who has gone on meanwhile doesn't want it any
 * more. `isHeld`: the page is still already; `followsUser`: it may tell what he has to know wherever he is, but
 * nobody who signs in after him; `aboveAllPages`: it concerns whoever is there.
 */
export async function loadOverlay<T>(
  load: () => Promise<T>,
  { isHeld = false, followsUser = false, aboveAllPages = false } = {},
): Promise<T | undefined> {
  const isHere = watchPlace();
  const isHisAccount = watchAccount();
  const isWanted = () => aboveAllPages || (isHisAccount() && (followsUser || isHere()));
  let hide: (() => void) | undefined;
  const timer = setTimeout(() => {
    if (!isHeld) hide = showLoading();
  }, PATIENCE_MS);
  try {
    const parts = await load();
    return isWanted() ? parts : undefined;
  } catch (error) {
    log.error(`An overlay can't be loaded: ${errorText(error)}`);
    if (isWanted()) await tellOfLoss(isWanted);
  } finally {
    clearTimeout(timer);
    hide?.();
  }
}
