import { fetchCanApply } from '@/data/copying/leading';
import { push } from '@/navigation';
import { failureMessageOf, responseIsSuccess } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showTip } from '@/ui-kit/TipSheet/showTip';

/** Opens the application to become a lead trader, or shows why the user can't apply. */
export async function beginApplication(): Promise<void> {
  const response = await blockPageWhile(fetchCanApply());
  const { data } = response;
  if (responseIsSuccess(response) && data?.canApply) {
    void push('/futuresCopyApplyTraderStep1');
    return;
  }
  const message =
    data?.errorMsg || failureMessageOf(response, l10nTranslate('common_dataParseError'));
  if (message) await showTip({ title: l10nTranslate('common_reminder'), message });
}
