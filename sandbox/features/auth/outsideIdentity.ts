import { createHmac } from 'node:crypto';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { badParameter, integerField, textField } from '../../http/readBody';
import { accountState } from '../state';

/** The numbers by which requests name the services. */
const SERVICES = ['google', 'telegram', 'apple'] as const;
export type Service = (typeof SERVICES)[number];

/** Who somebody is at another service. */
export interface OutsideIdentity {
  service: Service;
  id: string;
  email: string | null;
}

/** Stands for the keys with which the services sign what they say. */
const KEY = 'sandbox services';

export const signatureOf = (text: string) =>
  createHmac('sha256', KEY).update(text).digest('base64url');

export function serviceField(body: Record<string, unknown>): Service {
  const service = SERVICES[integerField(body, 'loginType')];
  if (!service) throw badParameter('loginType');
  return service;
}

/** The exchange's account's identities at other services. */
const linkedTo = accountState('outsideIdentities', () => new Map<Service, string>());

export const isLinked = (exchange: Exchange, account: Account, service: Service) =>
  linkedTo(exchange, account).has(service);

export const link = (exchange: Exchange, account: Account, { service, id }: OutsideIdentity) =>
  linkedTo(exchange, account).set(service, id);

export const accountOf = (exchange: Exchange, { service, id }: OutsideIdentity) =>
  exchange.accounts.all().find((account) => linkedTo(exchange, account).get(service) === id) ??
  null;

interface GoogleClaims {
  sub: string;
  email: string;
  exp: number;
}

export function readGoogleToken(body: Record<string, unknown>, now: number): OutsideIdentity {
  const [head = '', payload = '', signature] = textField(body, 'idToken').split('.');
  if (signature !== signatureOf(`${head}.${payload}`)) throw badParameter('idToken');
  const claims = JSON.parse(Buffer.from(payload, 'base64url').toString()) as GoogleClaims;
  if (claims.exp * 1000 < now) throw badParameter('idToken');
  return { service: 'google', id: claims.sub, email: claims.email };
}

const TELEGRAM_FIELDS = ['auth_date', 'first_name', 'id', 'last_name', 'photo_url', 'username'];

/** Telegram signs the fields that a user has, one a line, in the order of their names. */
export const telegramText = (user: Record<string, unknown>) =>
  TELEGRAM_FIELDS.filter((name) => user[name] !== null && user[name] !== undefined)
    .map((name) => `${name}=${user[name]}`)
    .join('\n');

export function readTelegramUser(body: Record<string, unknown>): OutsideIdentity {
  if (textField(body, 'hash') !== signatureOf(telegramText(body))) throw badParameter('hash');
  return { service: 'telegram', id: textField(body, 'id'), email: null };
}
