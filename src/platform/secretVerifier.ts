import { base64Of, bytesOfBase64 } from '@/lib/text/bytes';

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

/** What a password or pattern can be checked against on this device, without being kept itself. */
export async function makeVerifier(secret: string, rounds: number): Promise<string> {
  const salt = crypto.getRandomValues(new Uint8Array(16));
  return `${rounds}:${base64Of(salt)}:${await slowHash(secret, salt, rounds)}`;
}

/** Throws when the verifier can't be read. */
export async function fitsVerifier(secret: string, verifier: string): Promise<boolean> {
  const [rounds, salt, hash] = verifier.split(':');
  if (!rounds || !salt || !hash) return false;
  return (await slowHash(secret, bytesOfBase64(salt), Number(rounds))) === hash;
}
