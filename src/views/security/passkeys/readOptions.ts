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

/**
 * Reads a field that every passkey request needs. Customer support knows this error message, so
 * keep its wording.
 */
const required =
  <T>(name: string, read: Reader<T>): Reader<T> =>
  (value) => {
    if (value === undefined || value === null) throw new Error(`Missing required ${name} field`);
    return read(value);
  };

/** Skips list entries that can't be read. */
const listOfReadable = <T extends object>(read: Reader<T>): Reader<T[]> =>
  orElse(lenientList(read), []);

const credentials = listOfReadable(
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

/** Reads the exchange's WebAuthn options for signing a challenge. */
export function readPasskeyRequest(value: unknown): PasskeyRequest {
  const { timeout, allowCredentials, ...request } = readRequest(value);
  return {
    ...request,
    ...(timeout && { timeout }),
    ...(allowCredentials.length > 0 && { allowCredentials }),
    // `required` would exclude security keys without a fingerprint reader. The exchange decides
    // whether to accept those.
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
  pubKeyCredParams: listOfReadable(
    record({ type: optional(text, 'public-key'), alg: optional(integer, -7) }),
  ),
  excludeCredentials: credentials,
  timeout: optional(integer),
  attestation: optional(text),
});

/** Removes options that are null: browsers only accept undefined for a missing option. */
const withoutNulls = <T extends object>(value: T) =>
  Object.fromEntries(Object.entries(value).filter(([, member]) => member !== null));

/** Reads the exchange's WebAuthn options for creating a passkey. */
export function readPasskeyCreation(value: unknown): PasskeyCreation {
  const creation = readCreation(value);
  return withoutNulls({
    ...creation,
    authenticatorSelection: withoutNulls(creation.authenticatorSelection),
  }) as unknown as PasskeyCreation;
}
