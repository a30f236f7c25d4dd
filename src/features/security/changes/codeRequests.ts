import { deviceTime } from '@/data/security';
import { type ApiResult, failure } from '@/net/http';
import { currentSession } from '@/session';
import { passCaptcha } from '@/views/auth';
import { sendVerificationCode, type VerificationItem } from '@/views/security/verification';

/** Code that is sent to `account`, the email address or phone number that is already linked. */
export const ownContactCode = (
  type: 'email' | 'mobile',
  account: string | null,
  operationType: string,
): VerificationItem => ({
  type,
  account,
  operationType,
  sendCode: () =>
    sendVerificationCode(type, { operationType, uaTime: deviceTime(), securityInfo: '' }),
});

type PhoneCodeFields = Omit<Parameters<typeof sendVerificationCode>[1], 'token' | 'uaTime'>;

/**
 * Sends a code by text message. The body contains the session's token, because the exchange
 * requires it there when the phone number itself is changed.
 */
export const sendPhoneCode = (request: PhoneCodeFields) =>
  sendVerificationCode('mobile', {
    ...request,
    token: currentSession().token ?? '',
    uaTime: deviceTime(),
  });

/**
 * Sends a code by text message after the user has passed a captcha, because these messages cost
 * money. The request doesn't contain the result of the captcha.
 */
export async function sendPhoneCodeAfterCaptcha(
  request: PhoneCodeFields,
): Promise<ApiResult<unknown>> {
  const captcha = await passCaptcha();
  return captcha.data ? sendPhoneCode(request) : failure(captcha.code, captcha.msg);
}

/** Code that is sent to `account`, the phone number that is already linked, after a captcha. */
export const ownPhoneCodeAfterCaptcha = (
  account: string | null,
  operationType: string,
): VerificationItem => ({
  type: 'mobile',
  account,
  operationType,
  sendCode: () => sendPhoneCodeAfterCaptcha({ operationType, securityInfo: '' }),
});
