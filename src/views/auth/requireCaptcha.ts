import { reasonOf } from '@/net/http';
import { showToast } from '@/ui-kit/Toast/showToast';
import { type CaptchaProof, passCaptcha } from './passCaptcha';

/** Null when the user hasn't passed, and has heard why. */
export async function requireCaptcha(): Promise<CaptchaProof | null> {
  const outcome = await passCaptcha();
  if (!outcome.data) showToast(reasonOf(outcome));
  return outcome.data;
}
