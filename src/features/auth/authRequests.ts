import type { ThirdPartyService } from '@/data/auth';
import { anything, flag, optional, record, scalarText, text } from '@/lib/read';
import { post, responseIsSuccess } from '@/net/http';
import { accountRequestBody } from '@/session';
import type { CaptchaFields } from '@/views/auth';
import type { VerificationFields } from '@/views/security/verification';
import type { Account } from './account/Account';

const readPendingSignIn = record({
  /**
   * Required second factor: "1" for the authenticator app, "2" for the phone, anything else for
   * email.
   */
  type: optional(scalarText, '0'),
  token: optional(text, ''),
});

/**
 * First step of a sign-in. The token in the response becomes the session token once the second
 * factor is confirmed.
 */
export const requestSignIn = (account: Account, password: string, captcha: CaptchaFields) =>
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

const readRegistrationCheck = record({ hasReg: optional(flag, false) });

/** Returns whether the account exists, or null if the request fails. */
export async function isRegistered(account: Account): Promise<boolean | null> {
  const response =
    account.accountType === 'email'
      ? await post('/spot/api/user/checkEmailIsExist', {
          body: { email: account.email },
          read: readRegistrationCheck,
        })
      : await post('/spot/api/user/checkMobileIsExist', {
          body: { mobile: account.mobile, countryCode: account.countryCode },
          read: readRegistrationCheck,
        });
  return responseIsSuccess(response) ? (response.data?.hasReg ?? false) : null;
}

export const readTokenResponse = record({ token: optional(text, '') });

export interface NewAccount {
  readonly account: Account;
  readonly password: string;
  /** Null if the user has no invitation code. */
  readonly invitedCode: string | null;
}

/**
 * First step of a registration. The token in the response is needed for the second step, which
 * confirms the verification code.
 */
export const requestRegistration = (
  { account, password, invitedCode }: NewAccount,
  captcha: CaptchaFields,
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
        ...accountRequestBody(account),
      },
      read: readTokenResponse,
    },
  );

const readReset = record({
  /** "1" if the account has an authenticator app. */
  isGoogleAuth: optional(scalarText),
  token: optional(text, ''),
});

export const requestPasswordReset = (account: Account, captcha: CaptchaFields) =>
  post('/spot/api/geetest/v4/user/reset_password_step_one', {
    body: { ...captcha, token: true, ...accountRequestBody(account) },
    read: readReset,
  });

/** Sends the code that the user has received by email or phone. */
export const confirmResetContact = (
  body: { token: string } & ({ emailCode: string } | { smsCode: string }),
) => post('/spot/api/v4/user/reset_password_step_two_a', { body, read: anything });

export const confirmResetAuthenticator = (body: { token: string; googleCode: string }) =>
  post('/spot/api/v4/user/reset_password_step_two_b', { body, read: anything });

/** Numbers of the services in the exchange's API. */
export const LOGIN_SERVICE_CODES = { google: 0, telegram: 1, apple: 2 } as const;

const bindBody = (account: Account, pendingToken: string) => ({
  bindType: account.accountType === 'email' ? '0' : '1',
  pendingToken,
  ...accountRequestBody(account),
});

/** Checks whether the account can be linked. If not, the response is an error. */
export const checkCanLinkAccount = (account: Account, pendingToken: string) =>
  post('/spot/api/user/third/bindCheck', {
    body: bindBody(account, pendingToken),
    read: anything,
  });

/**
 * User of another service who has no linked account yet. The exchange identifies them by
 * `pendingToken`.
 */
export interface UnlinkedIdentity {
  readonly service: ThirdPartyService;
  readonly pendingToken: string;
}

export const requestAccountLink = (
  { service, pendingToken }: UnlinkedIdentity,
  account: Account,
  { emailCode, smsCode, googleCode }: VerificationFields,
) =>
  post('/spot/api/user/third/bind', {
    body: {
      ...bindBody(account, pendingToken),
      loginType: LOGIN_SERVICE_CODES[service],
      ...(account.accountType === 'email' ? { emailCode } : { smsCode }),
      ...(googleCode && { googleCode }),
    },
    read: readTokenResponse,
  });
