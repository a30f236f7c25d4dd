import type { OutsideService } from '@/data/auth';
import { anything, flag, optional, record, text, textForm } from '@/lib/read';
import { post, responseIsSuccess } from '@/net/http';
import { accountBody } from '@/session';
import type { CaptchaProof } from '@/views/auth';
import type { VerificationFields } from '@/views/security/verification';
import type { Account } from './account/Account';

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
  const answer =
    account.accountType === 'email'
      ? await post('/spot/api/user/checkEmailIsExist', {
          body: { email: account.email },
          read: readKnown,
        })
      : await post('/spot/api/user/checkMobileIsExist', {
          body: { mobile: account.mobile, countryCode: account.countryCode },
          read: readKnown,
        });
  return responseIsSuccess(answer) ? (answer.data?.hasReg ?? false) : null;
}

export const readToken = record({ token: optional(text, '') });

export interface NewAccount {
  readonly account: Account;
  readonly password: string;
  /** Null when no invitation code was typed. */
  readonly invitedCode: string | null;
}

/** Answers the token of the registration, which a code then finishes. */
export const requestRegistration = (
  { account, password, invitedCode }: NewAccount,
  captcha: CaptchaProof,
) =>
  post(
    account.accountType === 'email'
      ? '/spot/api/geetest/v4/user/reg_email_chk_info'
      : '/spot/api/geetest/v4/user/reg_mobile_chk_info',
    {
      body: {
        ...captcha,
        loginPword: password,
        newPassword: password,
        invitedCode,
        token: true,
        ...accountBody(account),
      },
      read: readToken,
    },
  );

const readReset = record({
  /** "1" when the account has an authenticator. */
  isGoogleAuth: optional(textForm),
  token: optional(text, ''),
});

export const requestReset = (account: Account, captcha: CaptchaProof) =>
  post('/spot/api/geetest/v4/user/reset_password_step_one', {
    body: { ...captcha, token: true, ...accountBody(account) },
    read: readReset,
  });

export const confirmResetContact = (
  body: { token: string } & ({ emailCode: string } | { smsCode: string }),
) => post('/spot/api/v4/user/reset_password_step_two_a', { body, read: anything });

export const confirmResetAuthenticator = (body: { token: string; googleCode: string }) =>
  post('/spot/api/v4/user/reset_password_step_two_b', { body, read: anything });

/** The numbers by which the exchange knows them. */
export const LOGIN_TYPES = { google: 0, telegram: 1, apple: 2 } as const;

const bindBody = (account: Account, pendingToken: string) => ({
  bindType: account.accountType === 'email' ? '0' : '1',
  pendingToken,
  ...accountBody(account),
});

/** Whether the account can be linked at all. */
export const checkLink = (account: Account, pendingToken: string) =>
  post('/spot/api/user/third/bindCheck', {
    body: bindBody(account, pendingToken),
    read: anything,
  });

/** Somebody at another service, whom the exchange knows by a token until they have an account. */
export interface PendingIdentity {
  readonly service: OutsideService;
  readonly pendingToken: string;
}

export const linkAccount = (
  { service, pendingToken }: PendingIdentity,
  account: Account,
  { emailCode, smsCode, googleCode }: VerificationFields,
) =>
  post('/spot/api/user/third/bind', {
    body: {
      ...bindBody(account, pendingToken),
      loginType: LOGIN_TYPES[service],
      ...(account.accountType === 'email' ? { emailCode } : { smsCode }),
      ...(googleCode && { googleCode }),
    },
    read: readToken,
  });
