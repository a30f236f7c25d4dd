import { createHmac } from 'node:crypto';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { badParameter, integerField, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import { type Call, post, type Route } from '../../http/route';
import { recordSignIn } from '../security/signIns';
import { defineAccountState } from '../state';
import { authenticatorSecret, checkAuthenticatorCode } from './authenticator';
import { findAccountByContact, readEmailOrPhone } from './contact';
import { finishRegistration } from './registration';
import { redeemSignInCode } from './signIn';

/** Third-party services. Requests identify them by their index in this list. */
const SERVICES = ['google', 'telegram', 'apple'] as const;
export type Service = (typeof SERVICES)[number];

/** Account of a user at a third-party service. */
export interface ThirdPartyAccount {
  service: Service;
  id: string;
  email: string | null;
  /** Display name: the email address at Google, the username or first name at Telegram. */
  name: string;
}

/** Replaces the keys that the services use to sign their data. */
const SIGNING_KEY = 'sandbox services';

export const signatureOf = (text: string) =>
  createHmac('sha256', SIGNING_KEY).update(text).digest('base64url');

function serviceField(body: Record<string, unknown>): Service {
  const service = SERVICES[integerField(body, 'loginType')];
  if (!service) throw badParameter('loginType');
  return service;
}

/** Third-party accounts that are linked to an account of the exchange. */
const linkedThirdPartyAccountsOf = defineAccountState(
  'linked third-party accounts',
  () => new Map<Service, ThirdPartyAccount>(),
);

export const findLinkedThirdPartyAccount = (
  exchange: Exchange,
  account: Account,
  service: Service,
) => linkedThirdPartyAccountsOf(exchange, account).get(service) ?? null;

export const link = (exchange: Exchange, account: Account, thirdPartyAccount: ThirdPartyAccount) =>
  linkedThirdPartyAccountsOf(exchange, account).set(thirdPartyAccount.service, thirdPartyAccount);

export const unlink = (exchange: Exchange, account: Account, service: Service) =>
  linkedThirdPartyAccountsOf(exchange, account).delete(service);

export const findAccountLinkedTo = (exchange: Exchange, { service, id }: ThirdPartyAccount) =>
  exchange.accounts
    .all()
    .find((account) => linkedThirdPartyAccountsOf(exchange, account).get(service)?.id === id) ??
  null;

interface GoogleClaims {
  sub: string;
  email: string;
  exp: number;
}

function readGoogleToken(body: Record<string, unknown>, now: number): ThirdPartyAccount {
  const [head = '', payload = '', signature] = textField(body, 'idToken').split('.');
  if (signature !== signatureOf(`${head}.${payload}`)) throw badParameter('idToken');
  const claims = JSON.parse(Buffer.from(payload, 'base64url').toString()) as GoogleClaims;
  if (claims.exp * 1000 < now) throw badParameter('idToken');
  return { service: 'google', id: claims.sub, email: claims.email, name: claims.email };
}

const TELEGRAM_FIELDS = ['auth_date', 'first_name', 'id', 'last_name', 'photo_url', 'username'];

/** Returns the text that Telegram signs: the fields that are set, one per line, sorted by name. */
export const telegramSignedText = (user: Record<string, unknown>) =>
  TELEGRAM_FIELDS.filter((name) => user[name] !== null && user[name] !== undefined)
    .map((name) => `${name}=${user[name]}`)
    .join('\n');

function readTelegramUser(body: Record<string, unknown>): ThirdPartyAccount {
  if (textField(body, 'hash') !== signatureOf(telegramSignedText(body))) throw badParameter('hash');
  const name = String(body.username ?? body.first_name);
  return { service: 'telegram', id: textField(body, 'id'), email: null, name };
}

/**
 * Signs the user in if the third-party account is linked. Otherwise returns a token to link it to
 * an account, or to register one.
 */
function signInOrOfferLinking({ exchange, headers }: Call, thirdPartyAccount: ThirdPartyAccount) {
  const account = findAccountLinkedTo(exchange, thirdPartyAccount);
  if (account) {
    recordSignIn(exchange, account, headers);
    return { bind: '1', token: exchange.accounts.signIn(account.uid) };
  }
  const contact = { email: thirdPartyAccount.email, mobile: null };
  const pendingToken = exchange.flows.begin({
    kind: 'thirdPartyAccount',
    uid: null,
    contact,
    details: thirdPartyAccount,
  });
  return { bind: '0', pendingToken, email: thirdPartyAccount.email };
}

export const pendingThirdPartyAccount = ({ exchange, body }: Call) =>
  exchange.flows.findOrThrow(textField(body, 'pendingToken'), 'thirdPartyAccount')
    .details as ThirdPartyAccount;

/** Returns the account that the user wants to link. Throws if it can't be linked. */
function accountToLink(call: Call) {
  const thirdPartyAccount = pendingThirdPartyAccount(call);
  const contact = readEmailOrPhone(call.body);
  if (textField(call.body, 'bindType') !== (contact.email ? '0' : '1')) {
    throw badParameter('bindType');
  }
  const account = findAccountByContact(call.exchange, contact);
  if (!account) {
    throw refusals.notRegistered();
  }
  if (findLinkedThirdPartyAccount(call.exchange, account, thirdPartyAccount.service)) {
    throw refusals.linkedAlready();
  }
  return { thirdPartyAccount, contact, account };
}

function bind(call: Call) {
  const { exchange, body } = call;
  const { thirdPartyAccount, contact, account } = accountToLink(call);
  if (serviceField(body) !== thirdPartyAccount.service) throw badParameter('loginType');
  // A linked service signs in without further codes, so access to the mailbox alone must not be
  // enough to link it.
  const markCodeAsUsed = authenticatorSecret(exchange, account)
    ? checkAuthenticatorCode(exchange, account, body.googleCode)
    : null;
  redeemSignInCode(exchange, contact, textField(body, contact.email ? 'emailCode' : 'smsCode'));
  markCodeAsUsed?.();
  return linkAndSignIn(call, thirdPartyAccount, account.uid);
}

function register(call: Call) {
  const { exchange, body } = call;
  const thirdPartyAccount = pendingThirdPartyAccount(call);
  if (serviceField(body) !== thirdPartyAccount.service) throw badParameter('loginType');
  const uid = finishRegistration(exchange, textField(body, 'token'), textField(body, 'emailCode'));
  return linkAndSignIn(call, thirdPartyAccount, uid);
}

function linkAndSignIn(
  { exchange, body, headers }: Call,
  thirdPartyAccount: ThirdPartyAccount,
  uid: string,
) {
  const account = exchange.accounts.find(uid);
  if (account) {
    link(exchange, account, thirdPartyAccount);
    recordSignIn(exchange, account, headers);
  }
  exchange.flows.end(textField(body, 'pendingToken'));
  return { token: exchange.accounts.signIn(uid) };
}

export const thirdPartyRoutes: readonly Route[] = [
  post('/spot/api/user/third/telegram/getBotId', () => ({ bot_id: '7000000001' })),
  post('/customer/api/user/third/v2/telegram/auth', (call) =>
    signInOrOfferLinking(call, readTelegramUser(call.body)),
  ),
  post('/customer/api/user/third/v2/google/auth', (call) =>
    signInOrOfferLinking(call, readGoogleToken(call.body, call.exchange.now())),
  ),
  post('/spot/api/user/third/bindCheck', (call) => Boolean(accountToLink(call))),
  post('/spot/api/user/third/bind', bind),
  post('/spot/api/user/third/reg_confirm', register),
];
