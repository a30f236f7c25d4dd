import { anything } from '@/lib/read';
import { post } from '@/net/http';
import { refreshSignedInUser } from '@/session';
import { makePasskey } from '..';

interface TestExchange {
  codes(): Promise<readonly { readonly purpose: string; readonly code: string }[]>;
}

/** Gives the signed-in user a passkey, proven with a code by mail. */
export async function registerPasskey(exchange: TestExchange) {
  const { data: credential, msg } = await makePasskey();
  if (!credential) throw new Error(msg);
  const operationType = '50';
  await post('/spot/api/v4/common/emailValidCode', { body: { operationType }, read: anything });
  const emailCode = (await exchange.codes()).findLast(({ purpose }) => purpose === '50')?.code;
  const body = { credential, emailCode, validateType: 1 };
  const registered = await post('/spot/api/passkey/submitRegister', { body, read: anything });
  await refreshSignedInUser();
  return registered;
}
