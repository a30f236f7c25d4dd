import { failureMessageOf } from '@/net/http';
import { showToast } from '@/ui-kit/Toast/showToast';
import { type CaptchaFields, passCaptcha } from './passCaptcha';

/** Like `passCaptcha`, but shows the user why it has failed, and then returns null. */
export async function requireCaptcha(): Promise<CaptchaFields | null> {
  const outcome = await passCaptcha();
  if (!outcome.data) showToast(failureMessageOf(outcome));
  return outcome.data;
}
