import { failureMessageOf, responseIsSuccess } from '@/net/http';
import { canCheckIdentity, runIdentityCheck } from '@/platform/identityCheck';
import { describeError, log } from '@/platform/log';
import { currentSession, isCurrentSession } from '@/session';
import { currentAppLocale, l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showToast } from '@/ui-kit/Toast/showToast';
import { announceProviderCheck, fetchProviderToken } from '../queries';

/** Requests a new token. Falls back to the given one if the exchange sends none. */
async function renew(token: string): Promise<string> {
  const answer = await blockPageWhile(fetchProviderToken());
  return answer.data || token;
}

async function begin() {
  const announced = await announceProviderCheck();
  return responseIsSuccess(announced) ? fetchProviderToken() : announced;
}

/** Opens the identity check of the exchange's provider. Returns whether the user has passed. */
export async function checkByProvider(): Promise<boolean> {
  if (!canCheckIdentity()) {
    showToast(l10nTranslate('mine_kycOnlyOnPhone'), 'info');
    return false;
  }
  const session = currentSession();
  const answer = await blockPageWhile(begin());
  if (!isCurrentSession(session)) return false;
  if (!responseIsSuccess(answer)) {
    showToast(failureMessageOf(answer), 'warning');
    return false;
  }
  // Without a token, the provider's own screens show the error.
  const accessToken = typeof answer.data === 'string' ? answer.data : '';
  try {
    return await runIdentityCheck({
      accessToken,
      renewToken: () => renew(accessToken),
      language: currentAppLocale().language,
    });
  } catch (error) {
    log.error(`Running the identity check failed: ${describeError(error)}`);
    showToast(l10nTranslate('mine_kycUnavailable'), 'warning');
    return false;
  }
}
