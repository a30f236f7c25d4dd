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

interface Authenticator {
  secret: string | null;
  /** The last codes that have served a change. */
  used: readonly string[];
  /** When codes were wrong since the last right one. */
  wrong: readonly number[];
}

const authenticatorOf = accountState(
  'authenticator',
  (): Authenticator => ({ secret: null, used: [], wrong: [] }),
);

/** Null while the account has none. */
export const authenticatorSecret = (exchange: Exchange, account: Account) =>
  authenticatorOf(exchange, account).secret;

export function bindAuthenticator(exchange: Exchange, account: Account, secret: string | null) {
  Object.assign(authenticatorOf(exchange, account), { secret, used: [], wrong: [] });
  profileOf(exchange, account).googleStatus = secret ? 1 : 0;
}

/** Clocks differ a little: the codes before and after the present one are right too. */
const rightCodes = (secret: string, now: number) =>
  [now, now + STEP_MS, now - STEP_MS].map((time) => authenticatorCode(secret, time));

const isRight = (secret: string | null, now: number, code: unknown) =>
  secret !== null && rightCodes(secret, now).some((right) => right === code);

export function checkCodeOf(secret: string, now: number, code: unknown) {
  if (!isRight(secret, now, code)) throw refusals.wrongAuthenticatorCode();
}

const ATTEMPTS = 5;
const ATTEMPTS_MS = 5 * 60_000;

/** A code serves one change. Call the answer once all else about the change was right: it uses it up. */
export function checkAuthenticator(exchange: Exchange, account: Account, code: unknown) {
  const authenticator = authenticatorOf(exchange, account);
  const now = exchange.now();
  const wrong = authenticator.wrong.filter((time) => now - time < ATTEMPTS_MS);
  // A program that may try them all soon finds six digits.
  if (wrong.length >= ATTEMPTS) throw refusals.tooManyAuthenticatorCodes();
  if (!isRight(authenticator.secret, now, code)) {
    authenticator.wrong = [...wrong, now];
    throw refusals.wrongAuthenticatorCode();
  }
  if (authenticator.used.includes(String(code))) throw refusals.usedAuthenticatorCode();
  return () => {
    authenticator.wrong = [];
    authenticator.used = [...authenticator.used, String(code)].slice(-3);
  };
}

/** What the app of the account shows; after a change the next code, so that nobody has to wait. */
export function shownCode(exchange: Exchange, account: Account): string {
  const { secret, used } = authenticatorOf(exchange, account);
  const codes = rightCodes(secret ?? '', exchange.now());
  return codes.find((code) => !used.includes(code)) ?? codes[0] ?? '';
}
