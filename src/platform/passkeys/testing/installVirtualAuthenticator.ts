import { cdp } from 'vitest/browser';
import { virtualAuthenticatorOptions } from './virtualAuthenticatorOptions';

interface Session {
  send(method: string, params?: object): Promise<{ authenticatorId: string }>;
}

/**
 * Simulates a phone with a fingerprint reader, instead of opening the browser's passkey dialogs.
 */
export async function installVirtualAuthenticator() {
  const session = cdp() as unknown as Session;
  await session.send('WebAuthn.enable');
  const { authenticatorId } = await session.send('WebAuthn.addVirtualAuthenticator', {
    options: virtualAuthenticatorOptions,
  });
  return {
    /** False simulates an unknown finger. */
    setFingerKnown: (isUserVerified: boolean) =>
      session.send('WebAuthn.setUserVerified', { authenticatorId, isUserVerified }),
    remove: () => session.send('WebAuthn.disable'),
  };
}
