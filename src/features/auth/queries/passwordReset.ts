import { anything, optional, record, text, textForm } from '@/lib/read';
import { post } from '@/net/http';
import { accountBody } from '@/session';
import type { CaptchaProof } from '@/views/captcha';
import type { Account } from '../Account';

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

export const setNewPassword = (body: { token: string; loginPword: string }) =>
  post('/spot/api/user/reset_password_step_three', { body, read: anything });
