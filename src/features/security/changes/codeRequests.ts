import { uaTime } from '@/data/security';
import { type ApiResult, failure } from '@/net/http';
import { currentSession } from '@/session';
import { passCaptcha } from '@/views/auth';
import { sendVerificationCode, type VerificationItem } from '@/views/security/verification';

/** A code to the account's own address or number. */
export const ownCode = (
  type: 'email' | 'mobile',
  account: string | null,
  operationType: string,
): VerificationItem => ({
  type,
  account,
  operationType,
  sendCode: () => sendVerificationCode(type, { operationType, uaTime: uaTime(), securityInfo: '' }),
});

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

/** A code to the account's own number that only a person gets. */
export const guardedCode = (account: string | null, operationType: string): VerificationItem => ({
  type: 'mobile',
  account,
  operationType,
  sendCode: () => sendAfterCaptcha({ operationType, securityInfo: '' }),
});
