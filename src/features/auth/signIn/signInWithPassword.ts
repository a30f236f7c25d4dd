import { mayHaveArrived, reasonOf, responseIsSuccess } from '@/net/http';
import { isSessionOpen } from '@/session';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { requireCaptcha } from '@/views/auth';
import type { VerificationItem } from '@/views/security/verification';
import type { Account } from '../account/Account';
import { confirmSignIn, requestSignIn } from '../queries';
import { signInWithCodes } from './finishSignIn';

/** The code that the exchange wants after the password, by the type that it names. */
const FACTORS: Readonly<Record<string, VerificationItem>> = {
  '1': { type: 'google', operationType: '4' },
  '2': { type: 'mobile', operationType: '25' },
};
const BY_EMAIL: VerificationItem = { type: 'email', operationType: '4' };

/**
 * Answers whether the user is signed in now. `onRefused` hears what the exchange has against the
 * account or the password; everything else has been shown.
 */
export async function signInWithPassword(
  account: Account,
  password: string,
  onRefused: (reason: string) => void,
): Promise<boolean> {
  const captcha = await requireCaptcha();
  if (!captcha) return false;
  const begun = await whileLoading(requestSignIn(account, password, captcha));
  if (!responseIsSuccess(begun)) {
    onRefused(reasonOf(begun));
    return false;
  }
  const { type, token } = begun.data ?? { type: '0', token: '' };
  const factor = FACTORS[type] ?? BY_EMAIL;
  let mayBeIn = false;
  return signInWithCodes(
    [{ ...factor, account: account[account.accountType], token }],
    async (codes) => {
      const [authCode = ''] = Object.values(codes);
      const confirmed = await confirmSignIn({ token, authCode, type: factor.type });
      mayBeIn ||= mayHaveArrived(confirmed);
      // Where only the answer was lost, the code is spent, and the user would have to begin again.
      const isIn = mayBeIn && !responseIsSuccess(confirmed) && (await isSessionOpen(token));
      return { ...confirmed, ...(isIn && { code: '0', succ: true }), data: { token } };
    },
    { account, password },
  );
}
