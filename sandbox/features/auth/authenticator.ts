import { createHmac } from 'node:crypto';
import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { refusals } from '../../http/refusals';
import { profileOf } from '../session';
import { defineAccountState } from '../state';

const STEP_MS = 30_000;
const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ234567';

function bytesOf(secret: string): Buffer {
  const bits = Array.from(secret, (char) =>
    ALPHABET.indexOf(char).toString(2).padStart(5, '0'),
  ).join('');
  return Buffer.from((bits.match(/.{8}/g) ?? []).map((byte) => Number.parseInt(byte, 2)));
}

/** Encodes a secret in Base32, as users type it. */
export const secretText = (bytes: Uint8Array) =>
  Array.from(bytes, (byte) => byte.toString(2).padStart(8, '0'))
    .join('')
    .replace(/.{5}/g, (bits) => ALPHABET.charAt(Number.parseInt(bits, 2)));

/** Returns the code that an authenticator app shows at the given time (RFC 6238). */
export function authenticatorCode(secret: string, time: number): string {
  const counter = Buffer.alloc(8);
  counter.writeBigUInt64BE(BigInt(Math.floor(time / STEP_MS)));
  const hash = createHmac('sha1', bytesOf(secret)).update(counter).digest();
  const offset = (hash.at(-1) ?? 0) & 15;
  return String((hash.readUInt32BE(offset) & 0x7fffffff) % 1_000_000).padStart(6, '0');
}

interface Authenticator {
  secret: string | null;
  /** Latest accepted codes, which can't be used again. */
  used: readonly string[];
  /** Times of wrong codes since the last correct one. */
  wrong: readonly number[];
}

const authenticatorOf = defineAccountState(
  'authenticator',
  (): Authenticator => ({ secret: null, used: [], wrong: [] }),
);

/** Returns null if the account has no authenticator. */
export const authenticatorSecret = (exchange: Exchange, account: Account) =>
  authenticatorOf(exchange, account).secret;

/** Adds an authenticator to the account, or removes it if `secret` is null. */
export function bindAuthenticator(exchange: Exchange, account: Account, secret: string | null) {
  Object.assign(authenticatorOf(exchange, account), { secret, used: [], wrong: [] });
  profileOf(exchange, account).googleStatus = secret ? 1 : 0;
}

/** Returns the current code, the previous and the next one, because clocks differ slightly. */
const validCodes = (secret: string, now: number) =>
  [now, now + STEP_MS, now - STEP_MS].map((time) => authenticatorCode(secret, time));

const isValidCode = (secret: string | null, now: number, code: unknown) =>
  secret !== null && validCodes(secret, now).some((validCode) => validCode === code);

export function checkCodeForSecret(secret: string, now: number, code: unknown) {
  if (!isValidCode(secret, now, code)) throw refusals.wrongAuthenticatorCode();
}

const MAX_WRONG_CODES = 5;
const WRONG_CODE_PERIOD_MS = 5 * 60_000;

/**
 * Checks a code. Each code is accepted only once. Returns a function that marks it as used: call it
 * after all other checks of the request have passed.
 */
export function checkAuthenticatorCode(exchange: Exchange, account: Account, code: unknown) {
  const authenticator = authenticatorOf(exchange, account);
  const now = exchange.now();
  const wrong = authenticator.wrong.filter((time) => now - time < WRONG_CODE_PERIOD_MS);
  // Otherwise a program could soon try all six-digit codes.
  if (wrong.length >= MAX_WRONG_CODES) throw refusals.tooManyAuthenticatorCodes();
  if (!isValidCode(authenticator.secret, now, code)) {
    authenticator.wrong = [...wrong, now];
    throw refusals.wrongAuthenticatorCode();
  }
  if (authenticator.used.includes(String(code))) throw refusals.usedAuthenticatorCode();
  return () => {
    authenticator.wrong = [];
    authenticator.used = [...authenticator.used, String(code)].slice(-3);
  };
}

/**
 * Returns the current code of the account's authenticator app. If that was already used, returns
 * the next one, so that nobody has to wait.
 */
export function currentAuthenticatorCode(exchange: Exchange, account: Account): string {
  const { secret, used } = authenticatorOf(exchange, account);
  const codes = validCodes(secret ?? '', exchange.now());
  return codes.find((code) => !used.includes(code)) ?? codes[0] ?? '';
}
