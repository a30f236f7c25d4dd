import {
  flag,
  integer,
  lenientList,
  list,
  optional,
  orElse,
  type Reader,
  record,
  text,
} from '@/lib/read';
import type { PasskeyCreation, PasskeyRequest } from '@/platform/passkeys';

/** Without it the ceremony can't begin; support asks for these words. */
const required =
  <T>(name: string, read: Reader<T>): Reader<T> =>
  (value) => {
    if (value === undefined || value === null) throw new Error(`Missing required ${name} field`);
    return read(value);
  };

/** Entries of a kind that isn't known here are passed over. */
const known = <T extends object>(read: Reader<T>): Reader<T[]> => orElse(lenientList(read), []);

const credentials = known(
  record({
    id: optional(text, ''),
    type: optional(text, 'public-key'),
    transports: optional(list(text), []),
  }),
);

const readRequest = record({
  challenge: required('challenge', text),
  rpId: required('rpId', text),
  timeout: optional(integer),
  allowCredentials: credentials,
});

/** The WebAuthn options for signing, as the exchange sends them. */
export function readPasskeyRequest(value: unknown): PasskeyRequest {
  const { timeout, allowCredentials, ...request } = readRequest(value);
  return {
    ...request,
    ...(timeout && { timeout }),
    ...(allowCredentials.length > 0 && { allowCredentials }),
    // Required, it would keep out keys that know no fingerprint; the exchange has the last word.
    userVerification: 'preferred',
  } as PasskeyRequest;
}

const readCreation = record({
  rp: required('rp', record({ name: optional(text, ''), id: optional(text, '') })),
  user: required(
    'user',
    record({
      displayName: optional(text, ''),
      name: optional(text, ''),
      id: optional(text, ''),
    }),
  ),
  challenge: required('challenge', text),
  authenticatorSelection: required(
    'authenticatorSelection',
    record({
      authenticatorAttachment: optional(text),
      requireResidentKey: optional(flag, false),
      residentKey: optional(text, 'preferred'),
      userVerification: optional(text, 'preferred'),
    }),
  ),
  pubKeyCredParams: known(
    record({ type: optional(text, 'public-key'), alg: optional(integer, -7) }),
  ),
  excludeCredentials: credentials,
  timeout: optional(integer),
  attestation: optional(text),
});

/** Names that browsers know no value for are left out. */
const withoutNulls = <T extends object>(value: T) =>
  Object.fromEntries(Object.entries(value).filter(([, member]) => member !== null));

/** The WebAuthn options for a new passkey, as the exchange sends them. */
export function readPasskeyCreation(value: unknown): PasskeyCreation {
  const creation = readCreation(value);
  return withoutNulls({
    ...creation,
    authenticatorSelection: withoutNulls(creation.authenticatorSelection),
  }) as unknown as PasskeyCreation;
}
