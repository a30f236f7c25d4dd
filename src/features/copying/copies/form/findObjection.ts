import type { QueryClient } from '@tanstack/react-query';
import { type CopySettings, copySettings } from '@/data/copying/copies';
import { namedPairs } from '@/lib/copying';
import { toDecimalOrZero } from '@/lib/decimal';
import { askLatest, failureText } from '@/net/http';
import { l10nTranslate } from '@/texts';

/** All that an update sets, whatever the user has changed of it, and however it is written. */
const termsOf = (settings: CopySettings | null, led: readonly string[]) =>
  settings &&
  JSON.stringify([
    namedPairs(settings.followPairs, led).toSorted(),
    settings.autoFollowNewPairs,
    toDecimalOrZero(settings.takeProfitRatio),
    toDecimalOrZero(settings.stopLossRatio),
  ]);

/**
 * Why an update may not leave; null when it may. Looked at right before: it would undo what was changed on
 * another phone. `led` are the names of all that the lead trader leads.
 */
export async function findObjection(
  client: QueryClient,
  uid: string,
  shown: CopySettings,
  led: readonly string[],
): Promise<string | null> {
  try {
    const now = await askLatest(client, copySettings(uid));
    const isSame = termsOf(now, led) === termsOf(shown, led);
    return isSame ? null : l10nTranslate('trade_copyChangedMeanwhile');
  } catch (error) {
    return failureText(error);
  }
}
