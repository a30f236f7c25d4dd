import { type ApiResult, failure, responseIsSuccess } from '@/net/http';
import { completeSignIn, storePasswordVerifier } from '@/session';
import { l10nTranslate } from '@/texts';
import type { Account } from '../Account';
import { rememberAccount } from '../rememberedAccount';

interface Typed {
  readonly account: Account;
  readonly password: string;
}

/** Ends every way to sign in: `token` is what the exchange has issued for it. */
export async function signInWithToken(
  token: string | null | undefined,
  typed?: Typed,
): Promise<ApiResult<unknown>> {
  if (!token) return failure('-1', l10nTranslate('authentication_unknownError'));
  const result = await completeSignIn(token, typed?.account);
  if (responseIsSuccess(result) && typed) {
    rememberAccount(typed.account);
    // Hashing takes a while on purpose: nobody has to wait for it.
    void storePasswordVerifier(typed.password);
  }
  return result;
}
