import { failureMessageOf } from '@/net/http';
import { showToast } from '@/ui-kit/Toast/showToast';
import { type CaptchaProof, passCaptcha } from './passCaptcha';

/** Shows the user the reason and returns null if the captcha wasn't passed. */
export async function requireCaptcha(): Promise<CaptchaProof | null> {
  const outcome = await passCaptcha();
  if (!outcome.data) showToast(failureMessageOf(outcome));
  return outcome.data;
}
