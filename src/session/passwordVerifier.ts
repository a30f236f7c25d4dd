import { errorText, log } from '@/platform/log';
import { secureStore } from '@/platform/secureStorage';
import { scopedKeyFor } from '@/platform/storage';
import { currentSession, isCurrent } from './session';

const ROUNDS = 600_000;

export const passwordVerifierKey = (uid: string | null) => scopedKeyFor('auth_pwd_key', uid);

const toText = (bytes: Uint8Array) => btoa(String.fromCharCode(...bytes));
const toBytes = (text: string) => Uint8Array.from(atob(text), (char) => char.charCodeAt(0));

async function slowHash(password: string, salt: Uint8Array<ArrayBuffer>, rounds: number) {
  const key = await crypto.subtle.importKey(
    'raw',
    new TextEncoder().encode(password),
    'PBKDF2',
    false,
    ['deriveBits'],
  );
  const settings = { name: 'PBKDF2', hash: 'SHA-256', salt, iterations: rounds };
  return toText(new Uint8Array(await crypto.subtle.deriveBits(settings, key, 256)));
}

/**
 * Called after a sign-in with a typed password and after a change of password, for the account
 * that is signed in. The password itself is kept nowhere.
 */
export async function storePasswordVerifier(password: string): Promise<void> {
  const session = currentSession();
  if (!session.uid) return;
  try {
    const salt = crypto.getRandomValues(new Uint8Array(16));
    const verifier = `${ROUNDS}:${toText(salt)}:${await slowHash(password, salt, ROUNDS)}`;
    if (isCurrent(session)) secureStore().set(passwordVerifierKey(session.uid), verifier);
  } catch (error) {
    log.error(`password verifier not stored: ${errorText(error)}`);
  }
}

/** Compares on the device; false also when this account never signed in here with a password. */
export async function checkLoginPassword(password: string): Promise<boolean> {
  const { uid } = currentSession();
  const [rounds, salt, hash] = secureStore().get(passwordVerifierKey(uid))?.split(':') ?? [];
  if (!uid || !rounds || !salt || !hash) return false;
  try {
    return (await slowHash(password, toBytes(salt), Number(rounds))) === hash;
  } catch (error) {
    log.error(`password verifier not read: ${errorText(error)}`);
    return false;
  }
}
