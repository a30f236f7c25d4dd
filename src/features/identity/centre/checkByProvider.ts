import { failureMessageOf, responseIsSuccess } from '@/net/http';
import { canCheckIdentity, runIdentityCheck } from '@/platform/identityCheck';
import { describeError, log } from '@/platform/log';
import { currentSession, isCurrentSession } from '@/session';
import { currentAppLocale, l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showToast } from '@/ui-kit/Toast/showToast';
import { announceProviderCheck, fetchProviderToken } from '../queries';

/** Requests a new token. Falls back to the given one if the exchange sends none. */
async function renewToken(token: string): Promise<string> {
  const response = await blockPageWhile(fetchProviderToken());
  return response.data || token;
}

async function requestToken() {
  const announcement = await announceProviderCheck();
  return responseIsSuccess(announcement) ? fetchProviderToken() : announcement;
}

/** Opens the identity check of the exchange's provider. Returns whether the user has passed. */
export async function checkByProvider(): Promise<boolean> {
  if (!canCheckIdentity()) {
    showToast(l10nTranslate('mine_kycOnlyOnPhone'), 'info');
    return false;
  }
  const session = currentSession();
  const response = await blockPageWhile(requestToken());
  if (!isCurrentSession(session)) return false;
  if (!responseIsSuccess(response)) {
    showToast(failureMessageOf(response), 'warning');
    return false;
  }
  // Without a token, the provider's own screens show the error.
  const accessToken = typeof response.data === 'string' ? response.data : '';
  try {
    return await runIdentityCheck({
      accessToken,
      renewToken: () => renewToken(accessToken),
      language: currentAppLocale().language,
    });
  } catch (error) {
    log.error(`Running the identity check failed: ${describeError(error)}`);
    showToast(l10nTranslate('mine_kycUnavailable'), 'warning');
    return false;
  }
}
