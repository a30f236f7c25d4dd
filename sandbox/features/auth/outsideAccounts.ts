import { createHmac } from 'node:crypto';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { badParameter, integerField, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import { type Call, post, type Route } from '../../http/route';
import { noteSignIn } from '../security/signIns';
import { accountState } from '../state';
import { authenticatorSecret, checkAuthenticator } from './authenticator';
import { accountAt, contactFields } from './contact';
import { finishRegistration } from './registration';
import { takeSignInCode } from './signIn';

/** The numbers by which requests name the services. */
const SERVICES = ['google', 'telegram', 'apple'] as const;
export type Service = (typeof SERVICES)[number];

/** Who somebody is at another service. */
export interface OutsideIdentity {
  service: Service;
  id: string;
  email: string | null;
  /** How the service's own pages call them. */
  name: string;
}

/** Stands for the keys with which the services sign what they say. */
const KEY = 'sandbox services';

export const signatureOf = (text: string) =>
  createHmac('sha256', KEY).update(text).digest('base64url');

function serviceField(body: Record<string, unknown>): Service {
  const service = SERVICES[integerField(body, 'loginType')];
  if (!service) throw badParameter('loginType');
  return service;
}

/** The exchange's account's identities at other services. */
const linkedTo = accountState('outsideIdentities', () => new Map<Service, OutsideIdentity>());

export const linkedIdentity = (exchange: Exchange, account: Account, service: Service) =>
  linkedTo(exchange, account).get(service) ?? null;

export const link = (exchange: Exchange, account: Account, identity: OutsideIdentity) =>
  linkedTo(exchange, account).set(identity.service, identity);

export const unlink = (exchange: Exchange, account: Account, service: Service) =>
  linkedTo(exchange, account).delete(service);

export const accountOf = (exchange: Exchange, { service, id }: OutsideIdentity) =>
  exchange.accounts.all().find((account) => linkedTo(exchange, account).get(service)?.id === id) ??
  null;

interface GoogleClaims {
  sub: string;
  email: string;
  exp: number;
}

function readGoogleToken(body: Record<string, unknown>, now: number): OutsideIdentity {
  const [head = '', payload = '', signature] = textField(body, 'idToken').split('.');
  if (signature !== signatureOf(`${head}.${payload}`)) throw badParameter('idToken');
  const claims = JSON.parse(Buffer.from(payload, 'base64url').toString()) as GoogleClaims;
  if (claims.exp * 1000 < now) throw badParameter('idToken');
  return { service: 'google', id: claims.sub, email: claims.email, name: claims.email };
}

const TELEGRAM_FIELDS = ['auth_date', 'first_name', 'id', 'last_name', 'photo_url', 'username'];

/** Telegram signs the fields that a user has, one a line, in the order of their names. */
export const telegramText = (user: Record<string, unknown>) =>
  TELEGRAM_FIELDS.filter((name) => user[name] !== null && user[name] !== undefined)
    .map((name) => `${name}=${user[name]}`)
    .join('\n');

function readTelegramUser(body: Record<string, unknown>): OutsideIdentity {
  if (textField(body, 'hash') !== signatureOf(telegramText(body))) throw badParameter('hash');
  const name = String(body.username ?? body.first_name);
  return { service: 'telegram', id: textField(body, 'id'), email: null, name };
}

/** Signs a known person in; for others the token stands until they have chosen an account. */
function answer({ exchange, headers }: Call, identity: OutsideIdentity) {
  const account = accountOf(exchange, identity);
  if (account) {
    noteSignIn(exchange, account, headers);
    return { bind: '1', token: exchange.accounts.signIn(account.uid) };
  }
  const contact = { email: identity.email, mobile: null };
  const pendingToken = exchange.flows.begin({
    kind: 'outsideAccount',
    uid: null,
    contact,
    details: identity,
  });
  return { bind: '0', pendingToken, email: identity.email };
}

export const pendingIdentity = ({ exchange, body }: Call) =>
  exchange.flows.need(textField(body, 'pendingToken'), 'outsideAccount').details as OutsideIdentity;

/** The account that somebody wants to link, if it can be. */
function accountToLink(call: Call) {
  const identity = pendingIdentity(call);
  const contact = contactFields(call.body);
  if (textField(call.body, 'bindType') !== (contact.email ? '0' : '1')) {
    throw badParameter('bindType');
  }
  const account = accountAt(call.exchange, contact);
  if (!account) {
    throw refusals.notRegistered();
  }
  if (linkedIdentity(call.exchange, account, identity.service)) {
    throw refusals.linkedAlready();
  }
  return { identity, contact, account };
}

function bind(call: Call) {
  const { exchange, body } = call;
  const { identity, contact, account } = accountToLink(call);
  if (serviceField(body) !== identity.service) throw badParameter('loginType');
  // What is linked signs in by itself from now on: the mailbox alone must not be enough.
  const spendGoogleCode = authenticatorSecret(exchange, account)
    ? checkAuthenticator(exchange, account, body.googleCode)
    : null;
  takeSignInCode(exchange, contact, textField(body, contact.email ? 'emailCode' : 'smsCode'));
  spendGoogleCode?.();
  return signInAs(call, identity, account.uid);
}

function register(call: Call) {
  const { exchange, body } = call;
  const identity = pendingIdentity(call);
  if (serviceField(body) !== identity.service) throw badParameter('loginType');
  const uid = finishRegistration(exchange, textField(body, 'token'), textField(body, 'emailCode'));
  return signInAs(call, identity, uid);
}

function signInAs({ exchange, body, headers }: Call, identity: OutsideIdentity, uid: string) {
  const account = exchange.accounts.find(uid);
  if (account) {
    link(exchange, account, identity);
    noteSignIn(exchange, account, headers);
  }
  exchange.flows.end(textField(body, 'pendingToken'));
  return { token: exchange.accounts.signIn(uid) };
}

export const outsideAccountRoutes: readonly Route[] = [
  post('/spot/api/user/third/telegram/getBotId', () => ({ bot_id: '7000000001' })),
  post('/customer/api/user/third/v2/telegram/auth', (call) =>
    answer(call, readTelegramUser(call.body)),
  ),
  post('/customer/api/user/third/v2/google/auth', (call) =>
    answer(call, readGoogleToken(call.body, call.exchange.now())),
  ),
  post('/spot/api/user/third/bindCheck', (call) => Boolean(accountToLink(call))),
  post('/spot/api/user/third/bind', bind),
  post('/spot/api/user/third/reg_confirm', register),
];
