import { cdp } from 'vitest/browser';
import { fingerprintReader } from './fingerprintReader';

interface Session {
  send(method: string, params?: object): Promise<{ authenticatorId: string }>;
}

/** Puts a phone with a fingerprint reader in the place of the browser's own dialogs. */
export async function virtualDevice() {
  const session = cdp() as unknown as Session;
  await session.send('WebAuthn.enable');
  const { authenticatorId } = await session.send('WebAuthn.addVirtualAuthenticator', {
    options: fingerprintReader,
  });
  return {
    /** False: a finger that it doesn't know. */
    knowsFinger: (isUserVerified: boolean) =>
      session.send('WebAuthn.setUserVerified', { authenticatorId, isUserVerified }),
    remove: () => session.send('WebAuthn.disable'),
  };
}
