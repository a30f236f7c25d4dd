import { failureMessageOf, responseIsSuccess } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showToast } from '@/ui-kit/Toast/showToast';
import { requireCaptcha } from '@/views/auth';
import { type NewAccount, requestRegistration } from '../authRequests';

/**
 * First step of a registration: lets the exchange check the data of the new account. Returns the
 * token for the second step, which can be empty, or null if the registration can't continue. In
 * that case the user has been told why.
 */
export async function beginRegistration(newAccount: NewAccount): Promise<string | null> {
  const captcha = await requireCaptcha();
  if (!captcha) return null;
  const response = await blockPageWhile(requestRegistration(newAccount, captcha));
  if (responseIsSuccess(response)) return response.data?.token ?? '';
  showToast(failureMessageOf(response, l10nTranslate('authentication_registerFailed')));
  return null;
}
