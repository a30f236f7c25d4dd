import { createHmac } from 'node:crypto';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { refusals } from '../../http/refusals';
import { profileOf } from '../session';
import { accountState } from '../state';

const STEP_MS = 30_000;
const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ234567';

function bytesOf(secret: string): Buffer {
  const bits = Array.from(secret, (char) =>
    ALPHABET.indexOf(char).toString(2).padStart(5, '0'),
  ).join('');
  return Buffer.from((bits.match(/.{8}/g) ?? []).map((byte) => Number.parseInt(byte, 2)));
}

/** As people type it: 5 bits a letter. */
export const secretText = (bytes: Uint8Array) =>
  Array.from(bytes, (byte) => byte.toString(2).padStart(8, '0'))
    .join('')
    .replace(/.{5}/g, (bits) => ALPHABET.charAt(Number.parseInt(bits, 2)));

/** The code that an authenticator app shows at a time (RFC 6238). */
export function authenticatorCode(secret: string, time: number): string {
  const counter = Buffer.alloc(8);
  counter.writeBigUInt64BE(BigInt(Math.floor(time / STEP_MS)));
  const hash = createHmac('sha1', bytesOf(secret)).update(counter).digest();
  const offset = (hash.at(-1) ?? 0) & 15;
  return String((hash.readUInt32BE(offset) & 0x7fffffff) % 1_000_000).padStart(6, '0');
}

const authenticatorOf = accountState('authenticator', () => ({ secret: null as string | null }));

/** Null while the account has none. */
export const authenticatorSecret = (exchange: Exchange, account: Account) =>
  authenticatorOf(exchange, account).secret;

export function bindAuthenticator(exchange: Exchange, account: Account, secret: string | null) {
  authenticatorOf(exchange, account).secret = secret;
  profileOf(exchange, account).googleStatus = secret ? 1 : 0;
}

/** Clocks differ a little: the codes before and after the present one are right too. */
export function checkCodeOf(secret: string | null, now: number, code: unknown) {
  const times = [now - STEP_MS, now, now + STEP_MS];
  if (secret && times.some((time) => authenticatorCode(secret, time) === code)) return;
  throw refusals.wrongAuthenticatorCode();
}

export const checkAuthenticator = (exchange: Exchange, account: Account, code: unknown) =>
  checkCodeOf(authenticatorSecret(exchange, account), exchange.now(), code);
