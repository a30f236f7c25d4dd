import { anything } from '@/lib/read';
import { post } from '@/net/http';
import { refreshSignedInUser } from '@/session';
import { createPasskeyCredential } from '..';

interface TestExchange {
  codes(): Promise<readonly { readonly purpose: string; readonly code: string }[]>;
}

/** Creates a passkey for the signed-in user, and registers it with a code sent by email. */
export async function registerPasskey(exchange: TestExchange) {
  const { data: credential, msg } = await createPasskeyCredential();
  if (!credential) throw new Error(msg);
  const operationType = '50';
  await post('/spot/api/v4/common/emailValidCode', { body: { operationType }, read: anything });
  const emailCode = (await exchange.codes()).findLast(({ purpose }) => purpose === '50')?.code;
  const body = { credential, emailCode, validateType: 1 };
  const registered = await post('/spot/api/passkey/submitRegister', { body, read: anything });
  await refreshSignedInUser();
  return registered;
}
