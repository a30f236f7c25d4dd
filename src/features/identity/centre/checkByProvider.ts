import { reasonOf, responseIsSuccess } from '@/net/http';
import { canCheckIdentity, runIdentityCheck } from '@/platform/identityCheck';
import { errorText, log } from '@/platform/log';
import { currentSession, isCurrent } from '@/session';
import { currentAppLocale, l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import { announceProviderCheck, fetchProviderToken } from '../queries';

/** The last token does when there is no new one. */
async function renew(token: string): Promise<string> {
  const answer = await whileLoading(fetchProviderToken());
  return answer.data || token;
}

async function begin() {
  const announced = await announceProviderCheck();
  return responseIsSuccess(announced) ? fetchProviderToken() : announced;
}

/** Lets the exchange's provider look at the user's papers. Answers whether they have passed. */
export async function checkByProvider(): Promise<boolean> {
  if (!canCheckIdentity()) {
    showToast(l10nTranslate('mine_kycOnlyOnPhone'), 'info');
    return false;
  }
  const session = currentSession();
  const answer = await whileLoading(begin());
  if (!isCurrent(session)) return false;
  if (!responseIsSuccess(answer)) {
    showToast(reasonOf(answer), 'warning');
    return false;
  }
  // Without a token the provider's own screens say what is wrong.
  const accessToken = typeof answer.data === 'string' ? answer.data : '';
  try {
    return await runIdentityCheck({
      accessToken,
      renewToken: () => renew(accessToken),
      language: currentAppLocale().language,
    });
  } catch (error) {
    log.error(`identity check not run: ${errorText(error)}`);
    showToast(l10nTranslate('mine_kycUnavailable'), 'warning');
    return false;
  }
}
