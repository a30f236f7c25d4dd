import { anything, flag, optional, record, text } from '@/lib/read';
import { dataOrThrow, post } from '@/net/http';
import type { NewPasskey, PasskeyAssertion } from '@/platform/passkeys';
import { accountBody, type LoginPrefill } from '@/session';

/** Whose passkey it is about: that of the signed-in user, or of an account that a guest names. */
export type PasskeyOwner = LoginPrefill | null;

/** Throws when the exchange can't be asked. */
export async function hasPasskey(owner: PasskeyOwner): Promise<boolean> {
  const read = optional(flag, false);
  return dataOrThrow(
    await (owner
      ? post('/spot/api/passkey/hasPassKey', { body: accountBody(owner), read })
      : post('/customer/api/passkey/hasPassKeyFromToken', { body: {}, read })),
    false,
  );
}

const readRequest = record({ publicKeyCredentialRequestOptions: anything });

export const fetchPasskeyRequest = (owner: PasskeyOwner) =>
  owner
    ? post('/spot/api/passkey/getValidateOption', { body: accountBody(owner), read: readRequest })
    : post('/spot/api/passkey/getLoginValidateOption', { body: {}, read: readRequest });

/** Answers a token that stands for the proof, for a short while. */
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

export const fetchPasskeyCreation = () =>
  post('/spot/api/passkey/initRegister', { body: {}, read: anything });

/** A new passkey as the exchange wants to have it. */
export const credentialOf = ({ id, rawId, response }: NewPasskey) => {
  const { clientDataJSON, attestationObject } = response;
  return {
    id,
    rawId,
    type: 'public-key',
    response: { clientDataJSON, attestationObject },
    clientExtensionResults: {},
  };
};

export type PasskeyCredential = ReturnType<typeof credentialOf>;

/** Answers the token of the new session. */
export const confirmPasskeySignIn = (token: string) =>
  post('/spot/api/passkey/appLoginConfirm', {
    body: { token, localTime: new Date().toISOString() },
    read: optional(text),
  });
