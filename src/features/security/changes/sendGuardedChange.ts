import { uaTime } from '@/data/security';
import { requireCaptcha } from '@/views/auth';
import { type Change, sendChange } from './sendChange';

/** For changes that a program with a stolen session would try: a captcha goes along. */
export async function sendGuardedChange(change: Change): Promise<boolean> {
  const captcha = await requireCaptcha();
  if (!captcha) return false;
  return sendChange({ ...change, body: { ...captcha, ...change.body, uaTime: uaTime() } });
}
