import { askCanApply } from '@/data/copying/leading';
import { push } from '@/navigation';
import { reasonOf, responseIsSuccess } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { showTip } from '@/ui-kit/TipSheet/showTip';

/** Opens the application, or says why the user can't apply. */
export async function beginApplication(): Promise<void> {
  const answer = await whileLoading(askCanApply());
  const { data } = answer;
  if (responseIsSuccess(answer) && data?.canApply) {
    void push('/futuresCopyApplyTraderStep1');
    return;
  }
  const message = data?.errorMsg || reasonOf(answer, l10nTranslate('common_dataParseError'));
  if (message) await showTip({ title: l10nTranslate('common_reminder'), message });
}
