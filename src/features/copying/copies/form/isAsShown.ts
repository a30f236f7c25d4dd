import type { QueryClient } from '@tanstack/react-query';
import { type CopySettings, copySettings } from '@/data/copying/copies';
import { toDecimalOrZero } from '@/lib/decimal';
import { askLatest } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';

/** All that an update sets, whatever the user has changed of it, and however it is written. */
const termsOf = (settings: CopySettings | null) =>
  settings &&
  JSON.stringify([
    settings.followPairs.toSorted(),
    settings.autoFollowNewPairs,
    toDecimalOrZero(settings.takeProfitRatio),
    toDecimalOrZero(settings.stopLossRatio),
  ]);

/** Looked at right before an update leaves: it would undo what was changed on another phone. */
export async function isAsShown(
  client: QueryClient,
  uid: string,
  shown: CopySettings,
): Promise<boolean> {
  try {
    const isSame = termsOf(await askLatest(client, copySettings(uid))) === termsOf(shown);
    if (!isSame) showToast(l10nTranslate('trade_copyChangedMeanwhile'), 'info');
    return isSame;
  } catch {
    showToast(l10nTranslate('common_networkError'));
    return false;
  }
}
