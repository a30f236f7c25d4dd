import { showToast } from '@/ui-kit/Toast/showToast';
import { type CaptchaProof, passCaptcha } from './passCaptcha';

/** Null when the user hasn't passed, and has heard why. */
export async function requireCaptcha(): Promise<CaptchaProof | null> {
  const { data, msg } = await passCaptcha();
  if (!data) showToast(msg);
  return data;
}
