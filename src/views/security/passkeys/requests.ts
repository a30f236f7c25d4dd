import { anything, flag, optional, record, text } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import type { NewPasskey, PasskeyAssertion } from '@/platform/passkeys';
import { accountRequestBody, type LoginPrefill } from '@/session';

/** Account that the passkey belongs to; null for the signed-in user. */
export type PasskeyOwner = LoginPrefill | null;
export const SIGNED_IN_USER: PasskeyOwner = null;

/** Returns whether the account has a passkey. Throws if the request fails. */
export async function hasPasskey(owner: PasskeyOwner): Promise<boolean> {
  const read = optional(flag, false);
  return dataOrThrow(
    await (owner
      ? post('/spot/api/passkey/hasPassKey', { body: accountRequestBody(owner), read })
      : post('/customer/api/passkey/hasPassKeyFromToken', { body: {}, read })),
    false,
  );
}

const readRequestOptions = record({ publicKeyCredentialRequestOptions: anything });

export const fetchPasskeyRequestOptions = (owner: PasskeyOwner) =>
  owner
    ? post('/spot/api/passkey/getValidateOption', {
        body: accountRequestBody(owner),
        read: readRequestOptions,
      })
    : post('/spot/api/passkey/getLoginValidateOption', { body: {}, read: readRequestOptions });

/** Returns a short-lived token for the successful verification. */
export const validatePasskey = ({ id, response }: PasskeyAssertion) => {
  const { authenticatorData, clientDataJSON, signature } = response;
  const credential = {
    id,
    response: { authenticatorData, clientDataJSON, signature },
    clientExtensionResults: {},
    type: 'public-key',
  };
  return post('/spot/api/passkey/validate', { body: { credential }, read: optional(text) });
};

export const fetchPasskeyCreationOptions = () =>
  post('/spot/api/passkey/initRegister', { body: {}, read: anything });

/** Converts a new passkey to the format that the exchange expects. */
export const toPasskeyCredential = ({ id, rawId, response }: NewPasskey) => {
  const { clientDataJSON, attestationObject } = response;
  return {
    id,
    rawId,
    type: 'public-key',
    response: { clientDataJSON, attestationObject },
    clientExtensionResults: {},
  };
};

export type PasskeyCredential = ReturnType<typeof toPasskeyCredential>;

/** Returns the token of the new session. */
export const confirmPasskeySignIn = (token: string) =>
  post('/spot/api/passkey/appLoginConfirm', {
    body: { token, localTime: new Date().toISOString() },
    read: optional(text),
  });
