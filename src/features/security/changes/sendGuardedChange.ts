import { uaTime } from '@/data/verification';
import { showToast } from '@/ui-kit/Toast/showToast';
import { passCaptcha } from '@/views/captcha';
import { type Change, sendChange } from './sendChange';

/** For changes that a program with a stolen session would try: a captcha goes along. */
export async function sendGuardedChange(change: Change): Promise<boolean> {
  const captcha = await passCaptcha();
  if (captcha.data) {
    return sendChange({ ...change, body: { ...captcha.data, ...change.body, uaTime: uaTime() } });
  }
  showToast(captcha.msg);
  return false;
}
