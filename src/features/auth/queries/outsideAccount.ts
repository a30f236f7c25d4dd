import { anything, optional, record, text, textForm } from '@/lib/read';
import { post } from '@/net/http';
import { accountBody } from '@/session';
import type { Account } from '../Account';
import type { TelegramUser } from '../telegram/readTelegramUser';

export type OutsideService = 'google' | 'telegram' | 'apple';

/** The numbers by which the exchange knows them. */
const LOGIN_TYPES = { google: 0, telegram: 1, apple: 2 } as const;

export interface OutsideSignIn {
  readonly email: string | null;
  /** Stands for somebody whose account here isn't known yet. */
  readonly pendingToken: string | null;
  /** Of the session, when `bind` is "1". */
  readonly token: string | null;
  readonly bind: string | null;
}

const readSignIn = record<OutsideSignIn>({
  email: optional(text),
  pendingToken: optional(text),
  token: optional(text),
  bind: optional(textForm),
});

export const requestTelegramBot = () =>
  post('/spot/api/user/third/telegram/getBotId', { read: record({ bot_id: textForm }) });

export const signInWithTelegramUser = (user: TelegramUser) =>
  post('/customer/api/user/third/v2/telegram/auth', { body: user, read: readSignIn });

export const signInWithGoogleToken = (idToken: string) =>
  post('/customer/api/user/third/v2/google/auth', { body: { idToken }, read: readSignIn });

const readToken = record({ token: text });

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
  code: string,
) =>
  post('/spot/api/user/third/bind', {
    body: {
      ...bindBody(account, pendingToken),
      loginType: LOGIN_TYPES[service],
      [account.accountType === 'email' ? 'emailCode' : 'smsCode']: code,
    },
    read: readToken,
  });

export const confirmLinkedRegistration = (
  { service, pendingToken }: PendingIdentity,
  token: string,
  emailCode: string,
) =>
  post('/spot/api/user/third/reg_confirm', {
    body: { loginType: LOGIN_TYPES[service], pendingToken, token, emailCode },
    read: readToken,
  });
