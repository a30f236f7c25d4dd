import { uaTime } from '@/data/security';
import { type ApiResult, failure } from '@/net/http';
import { currentSession } from '@/session';
import { passCaptcha } from '@/views/auth';
import { sendVerificationCode } from '@/views/security/verification';

/** To the account's own address or number. */
export const sendToOwner = (channel: 'email' | 'mobile', operationType: string) =>
  sendVerificationCode(channel, { operationType, uaTime: uaTime(), securityInfo: '' });

type Code = Omit<Parameters<typeof sendVerificationCode>[1], 'token' | 'uaTime'>;

/** For changes of the number itself the exchange wants to see the session's token here too. */
export const sendToPhone = (code: Code) =>
  sendVerificationCode('mobile', {
    ...code,
    token: currentSession().token ?? '',
    uaTime: uaTime(),
  });

/** Messages cost money: first the exchange wants to see that a person asks. */
export async function sendAfterCaptcha(code: Code): Promise<ApiResult<unknown>> {
  const captcha = await passCaptcha();
  return captcha.data ? sendToPhone(code) : failure(captcha.code, captcha.msg);
}
