import { expect, it } from 'vitest';
import { installFakeShell } from '../testing/fakeShell';
import { canUsePasskeys, type PasskeyRequest, signWithPasskey } from '.';

const request: PasskeyRequest = { challenge: 'AAAA', rpId: 'tembix.test' };

it('asks the shell for passkeys, and knows what went wrong there', async () => {
  const credential = { id: 'AQID' };
  const shell = installFakeShell({
    Passkeys: { isSupported: () => ({ supported: true }), sign: () => ({ credential }) },
  });
  expect(await canUsePasskeys()).toBe(true);
  expect(await signWithPasskey(request)).toEqual(credential);
  expect(shell.calls.at(-1)).toEqual(['Passkeys.sign', { options: request }]);

  installFakeShell({
    Passkeys: {
      sign: () => {
        throw Object.assign(new Error('No credentials available'), { code: 'noPasskey' });
      },
    },
  });
  await expect(signWithPasskey(request)).rejects.toMatchObject({ problem: 'noPasskey' });
});

it('goes without them in a shell that lacks them', async () => {
  installFakeShell({});
  expect(await canUsePasskeys()).toBe(false);
});
