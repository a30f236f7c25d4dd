import { anything } from '@/lib/read';
import { post } from '@/net/http';
import { refreshSignedInUser } from '@/session';
import { createPasskeyCredential } from '..';

interface TestExchange {
  sentCodes(): Promise<readonly { readonly purpose: string; readonly code: string }[]>;
}

/** Number that the exchange gives to codes for changing passkeys. */
const CHANGE_PASSKEYS = '50';

/** Creates a passkey for the signed-in user, and registers it with a code sent by email. */
export async function registerPasskey(exchange: TestExchange) {
  const { data: credential, msg } = await createPasskeyCredential();
  if (!credential) throw new Error(msg);
  const codeRequest = { operationType: CHANGE_PASSKEYS };
  await post('/spot/api/v4/common/emailValidCode', { body: codeRequest, read: anything });
  const sentCodes = await exchange.sentCodes();
  const emailCode = sentCodes.findLast(({ purpose }) => purpose === CHANGE_PASSKEYS)?.code;
  const body = { credential, emailCode, validateType: 1 };
  const registered = await post('/spot/api/passkey/submitRegister', { body, read: anything });
  await refreshSignedInUser();
  return registered;
}
