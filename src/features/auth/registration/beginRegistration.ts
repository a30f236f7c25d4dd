import { reasonOf, responseIsSuccess } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import { requireCaptcha } from '@/views/auth';
import { type NewAccount, requestRegistration } from '../queries';

/**
 * Lets the exchange check what a new account would be. Answers the token of the registration, which
 * a code then finishes, empty where the exchange sends none; null, and the reason on the screen, when
 * it can't go on.
 */
export async function beginRegistration(newAccount: NewAccount): Promise<string | null> {
  const captcha = await requireCaptcha();
  if (!captcha) return null;
  const checked = await whileLoading(requestRegistration(newAccount, captcha));
  if (responseIsSuccess(checked)) return checked.data?.token ?? '';
  showToast(reasonOf(checked, l10nTranslate('authentication_registerFailed')));
  return null;
}
