import { failureMessageOf, mayHaveReachedExchange, responseIsSuccess } from '@/net/http';
import { isTokenValid } from '@/session';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { requireCaptcha } from '@/views/auth';
import type { VerificationItem } from '@/views/security/verification';
import type { Account } from '../account/Account';
import { confirmSignIn, requestSignIn } from '../authRequests';
import { signInWithCodes } from './finishSignIn';

/**
 * Second factor by the `type` that `requestSignIn` returns. `google` is the authenticator app. The
 * values of `operationType` request a code for signing in.
 */
const FACTORS: Readonly<Record<string, VerificationItem>> = {
  '1': { type: 'google', operationType: '4' },
  '2': { type: 'mobile', operationType: '25' },
};
const BY_EMAIL: VerificationItem = { type: 'email', operationType: '4' };

/**
 * Returns whether the user is signed in. Calls `onFailed` if the password can't be checked or is
 * wrong. Later errors, such as a wrong verification code, are shown here.
 */
export async function signInWithPassword(
  account: Account,
  password: string,
  onFailed: (reason: string) => void,
): Promise<boolean> {
  const captcha = await requireCaptcha();
  if (!captcha) return false;
  const response = await blockPageWhile(requestSignIn(account, password, captcha));
  if (!responseIsSuccess(response)) {
    onFailed(failureMessageOf(response));
    return false;
  }
  const { type, token } = response.data ?? { type: '0', token: '' };
  const factor = FACTORS[type] ?? BY_EMAIL;
  let mayBeSignedIn = false;
  return signInWithCodes(
    [{ ...factor, account: account[account.accountType], token }],
    async (codes) => {
      const [authCode = ''] = Object.values(codes);
      const confirmation = await confirmSignIn({ token, authCode, type: factor.type });
      mayBeSignedIn ||= mayHaveReachedExchange(confirmation);
      // If only the response was lost, the user is signed in already. The code is used up, and they
      // would have to start again.
      const isSignedIn =
        mayBeSignedIn && !responseIsSuccess(confirmation) && (await isTokenValid(token));
      return { ...confirmation, ...(isSignedIn && { code: '0', succ: true }), data: { token } };
    },
    { account, password },
  );
}
