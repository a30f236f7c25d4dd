import { anything, flag, optional, record, text, textForm } from '@/lib/read';
import { post } from '@/net/http';
import type { CaptchaProof } from '@/views/captcha';
import type { Account } from '../Account';

const readPendingSignIn = record({
  /** Which second factor the exchange wants: "1" authenticator, "2" phone, anything else e-mail. */
  type: optional(textForm, '0'),
  token: optional(text, ''),
});

/** The first step. Its token becomes that of the session when the second factor is confirmed. */
export const requestSignIn = (account: Account, password: string, captcha: CaptchaProof) =>
  post('/spot/api/geetest/v4/user/login_in', {
    body: {
      ...captcha,
      token: true,
      nc: null,
      mobileNumber: account[account.accountType],
      loginPword: password,
      countryCode: account.accountType === 'mobile' ? account.countryCode : null,
    },
    read: readPendingSignIn,
  });

export const confirmSignIn = (body: { token: string; authCode: string; type: string }) =>
  post('/spot/api/auth/v2/user/confirm_login', { body, read: anything });

const readKnown = record({ hasReg: optional(flag, false) });

/** Whether an account exists; null when the exchange can't be asked. */
export async function isRegistered(account: Account): Promise<boolean | null> {
  const { data } =
    account.accountType === 'email'
      ? await post('/spot/api/user/checkEmailIsExist', {
          body: { email: account.email },
          read: readKnown,
        })
      : await post('/spot/api/user/checkMobileIsExist', {
          body: { mobile: account.mobile, countryCode: account.countryCode },
          read: readKnown,
        });
  return data?.hasReg ?? null;
}
