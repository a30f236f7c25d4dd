import { optional, record, text } from '@/lib/read';
import { post } from '@/net/http';
import { accountBody } from '@/session';
import type { CaptchaProof } from '@/views/captcha';
import type { Account } from '../Account';

const readToken = record({ token: optional(text, '') });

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

/** Answers the token of the new account's session. */
export const confirmRegistration = ({ accountType }: Account, token: string, code: string) =>
  accountType === 'email'
    ? post('/spot/api/auth/v2/user/reg_email_confirm', {
        body: { token, emailCode: code },
        read: readToken,
      })
    : post('/spot/api/auth/v2/user/reg_mobile_confirm', {
        body: { token, smsCode: code },
        read: readToken,
      });
