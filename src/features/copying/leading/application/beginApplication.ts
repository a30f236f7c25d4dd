import { askCanApply } from '@/data/copying/leading';
import { push } from '@/navigation';
import { responseIsSuccess } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { showTip } from '@/ui-kit/TipSheet/showTip';

/** Opens the application, or says why the user can't apply. */
export async function beginApplication(): Promise<void> {
  const answer = await askCanApply();
  const { data, msg } = answer;
  if (responseIsSuccess(answer) && data?.canApply) {
    void push('/futuresCopyApplyTraderStep1');
    return;
  }
  await showTip({ title: l10nTranslate('common_reminder'), message: data?.errorMsg || msg });
}
