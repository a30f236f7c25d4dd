import { base64Of, base64ToBytes } from '@/lib/text/bytes';

async function slowHash(secret: string, salt: Uint8Array<ArrayBuffer>, rounds: number) {
  const key = await crypto.subtle.importKey(
    'raw',
    new TextEncoder().encode(secret),
    'PBKDF2',
    false,
    ['deriveBits'],
  );
  const settings = { name: 'PBKDF2', hash: 'SHA-256', salt, iterations: rounds };
  return base64Of(new Uint8Array(await crypto.subtle.deriveBits(settings, key, 256)));
}

/**
 * Returns a salted hash, against which a password or pattern can be checked on this device without
 * storing the secret.
 */
export async function makeVerifier(secret: string, rounds: number): Promise<string> {
  const salt = crypto.getRandomValues(new Uint8Array(16));
  return `${rounds}:${base64Of(salt)}:${await slowHash(secret, salt, rounds)}`;
}

/** Returns whether the secret matches the verifier. May throw if the verifier is damaged. */
export async function matchesVerifier(secret: string, verifier: string): Promise<boolean> {
  const [rounds, salt, hash] = verifier.split(':');
  if (!rounds || !salt || !hash) return false;
  return (await slowHash(secret, base64ToBytes(salt), Number(rounds))) === hash;
}
