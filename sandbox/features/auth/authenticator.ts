import { createHmac } from 'node:crypto';
import type { Account } from '../../accounts';
import { Refusal } from '../../http/route';
import { profileOf } from '../session';

const FEATURE = 'authenticator';
const STEP_MS = 30_000;
const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ234567';

function bytesOf(secret: string): Buffer {
  const bits = Array.from(secret, (char) =>
    ALPHABET.indexOf(char).toString(2).padStart(5, '0'),
  ).join('');
  return Buffer.from((bits.match(/.{8}/g) ?? []).map((byte) => Number.parseInt(byte, 2)));
}

/** The code that an authenticator app shows at a time (RFC 6238). */
export function authenticatorCode(secret: string, time: number): string {
  const counter = Buffer.alloc(8);
  counter.writeBigUInt64BE(BigInt(Math.floor(time / STEP_MS)));
  const hash = createHmac('sha1', bytesOf(secret)).update(counter).digest();
  const offset = (hash.at(-1) ?? 0) & 15;
  return String((hash.readUInt32BE(offset) & 0x7fffffff) % 1_000_000).padStart(6, '0');
}

/** Null while the account has none. */
export const authenticatorSecret = (account: Account) =>
  (account.features.get(FEATURE) as string | undefined) ?? null;

export function bindAuthenticator(account: Account, secret: string | null) {
  if (secret) account.features.set(FEATURE, secret);
  else account.features.delete(FEATURE);
  profileOf(account).googleStatus = secret ? 1 : 0;
}

/** Clocks differ a little: the codes before and after the present one are right too. */
export function checkAuthenticator(account: Account, code: unknown, now: number) {
  const secret = authenticatorSecret(account);
  const times = [now - STEP_MS, now, now + STEP_MS];
  if (secret && times.some((time) => authenticatorCode(secret, time) === code)) return;
  throw new Refusal('10214', { en: 'Wrong authenticator code', zh: '身份验证器验证码错误' });
}
