import type { QueryClient } from '@tanstack/react-query';
import { type CopySettings, copySettingsQuery } from '@/data/copying/copies';
import { expandAllPairs } from '@/lib/copying';
import { toDecimalOrZero } from '@/lib/decimal';
import { fetchLatest, loadErrorText } from '@/net/http';
import { l10nTranslate } from '@/texts';

/** Returns all settings that an update overwrites, as text that is equal for equal settings. */
const termsOf = (settings: CopySettings | null, led: readonly string[]) =>
  settings &&
  JSON.stringify([
    expandAllPairs(settings.followPairs, led).toSorted(),
    settings.autoFollowNewPairs,
    toDecimalOrZero(settings.takeProfitRatio),
    toDecimalOrZero(settings.stopLossRatio),
  ]);

/**
 * Returns a message if the settings no longer match those `shown`, or can't be loaded; null if the
 * update can be sent. Called right before sending, because an update would overwrite changes made
 * on another phone. `led` contains the names of all contracts that the lead trader offers.
 */
export async function findConflictingChange(
  client: QueryClient,
  uid: string,
  shown: CopySettings,
  led: readonly string[],
): Promise<string | null> {
  try {
    const now = await fetchLatest(client, copySettingsQuery(uid));
    const isSame = termsOf(now, led) === termsOf(shown, led);
    return isSame ? null : l10nTranslate('trade_copyChangedMeanwhile');
  } catch (error) {
    return loadErrorText(error);
  }
}
