import { uaTime } from '@/data/security';
import { type ApiResult, failure } from '@/net/http';
import { currentSession } from '@/session';
import { passCaptcha } from '@/views/auth';
import { sendVerificationCode } from '@/views/security/verification';

/** To the account's own address or number. */
export const sendToOwner = (channel: 'email' | 'mobile', operationType: string) =>
  sendVerificationCode(channel, { operationType, uaTime: uaTime(), securityInfo: '' });

type Code = Omit<Parameters<typeof sendVerificationCode>[1], 'token' | 'uaTime'>;

/** Messages cost money: first the exchange wants to see that a person asks. */
export async function sendAfterCaptcha(code: Code): Promise<ApiResult<unknown>> {
  const captcha = await passCaptcha();
  if (!captcha.data) return failure(captcha.code, captcha.msg);
  return sendVerificationCode('mobile', {
    ...code,
    token: currentSession().token ?? '',
    uaTime: uaTime(),
  });
}
