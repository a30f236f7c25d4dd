import type { QueryClient } from '@tanstack/react-query';
import { type CopySettings, copySettingsQuery } from '@/data/copying/copies';
import { expandAllPairs } from '@/lib/copying';
import { toDecimalOrZero } from '@/lib/decimal';
import { fetchLatest, loadErrorText } from '@/net/http';
import { l10nTranslate } from '@/texts';

/** Returns all settings that an update overwrites, as text that is equal for equal settings. */
const comparableSettingsOf = (settings: CopySettings | null, leaderSymbols: readonly string[]) =>
  settings &&
  JSON.stringify([
    expandAllPairs(settings.followPairs, leaderSymbols).toSorted(),
    settings.autoFollowNewPairs,
    toDecimalOrZero(settings.takeProfitRatio),
    toDecimalOrZero(settings.stopLossRatio),
  ]);

/**
 * Returns a message if the settings no longer match the `displayed` ones, or can't be loaded; null
 * if the update can be sent. Called right before sending, because an update would overwrite changes
 * made on another phone. `leaderSymbols` contains the names of all contracts that the lead trader
 * offers.
 */
export async function findConflictingChange(
  client: QueryClient,
  uid: string,
  displayed: CopySettings,
  leaderSymbols: readonly string[],
): Promise<string | null> {
  try {
    const current = await fetchLatest(client, copySettingsQuery(uid));
    const isUnchanged =
      comparableSettingsOf(current, leaderSymbols) ===
      comparableSettingsOf(displayed, leaderSymbols);
    return isUnchanged ? null : l10nTranslate('trade_copyChangedMeanwhile');
  } catch (error) {
    return loadErrorText(error);
  }
}
