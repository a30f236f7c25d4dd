import { expect, it } from 'vitest';
import { readPasskeyCreation, readPasskeyRequest } from './readOptions';

const request = { challenge: 'AAAA', rpId: 'tembix.test' };
const creation = {
  rp: { id: 'tembix.test', name: 'Tembix' },
  user: { id: 'MQ', name: 'demo' },
  challenge: 'AAAA',
  authenticatorSelection: { residentKey: 'required' },
};

it('reads the options that the device needs, and ignores unknown ones', () => {
  expect(
    readPasskeyRequest({
      ...request,
      timeout: 60_000,
      userVerification: 'required',
      allowCredentials: [{ id: 'AQ' }, 'AQ', null],
      mediation: 'optional',
    }),
  ).toEqual({
    ...request,
    timeout: 60_000,
    userVerification: 'preferred',
    allowCredentials: [{ id: 'AQ', type: 'public-key', transports: [] }],
  });
  expect(readPasskeyRequest({ ...request, allowCredentials: [] })).not.toHaveProperty(
    'allowCredentials',
  );
});

it('fills in missing options for a new passkey', () => {
  expect(readPasskeyCreation({ ...creation, pubKeyCredParams: [{}, 'RS256'] })).toEqual({
    rp: creation.rp,
    user: { ...creation.user, displayName: '' },
    challenge: 'AAAA',
    authenticatorSelection: {
      requireResidentKey: false,
      residentKey: 'required',
      userVerification: 'preferred',
    },
    pubKeyCredParams: [{ type: 'public-key', alg: -7 }],
    excludeCredentials: [],
  });
});

it.each([
  [readPasskeyRequest, {}, 'challenge'],
  [readPasskeyRequest, { challenge: 'AAAA' }, 'rpId'],
  [readPasskeyCreation, {}, 'rp'],
  [readPasskeyCreation, { ...creation, user: undefined }, 'user'],
  [readPasskeyCreation, { ...creation, authenticatorSelection: null }, 'authenticatorSelection'],
])('%o rejects %o without "%s"', (read, options, missing) => {
  expect(() => read(options)).toThrow(`Missing required ${missing} field`);
});
