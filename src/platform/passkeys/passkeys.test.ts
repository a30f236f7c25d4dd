import { expect, it } from 'vitest';
import { installFakeShell } from '../testing/fakeShell';
import { canUsePasskeys, type PasskeyRequest, signWithPasskey } from '.';

const request: PasskeyRequest = { challenge: 'AAAA', rpId: 'tembix.test' };

it("uses the shell's passkeys, and reports why they failed", async () => {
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

it("reports passkeys as unavailable if the shell doesn't have them", async () => {
  installFakeShell({});
  expect(await canUsePasskeys()).toBe(false);
});
