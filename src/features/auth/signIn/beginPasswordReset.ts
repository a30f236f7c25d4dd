import { type ApiResult, failureMessageOf, responseIsSuccess } from '@/net/http';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showToast } from '@/ui-kit/Toast/showToast';
import { requireCaptcha } from '@/views/auth';
import {
  type VerificationFields,
  type VerificationItem,
  verifySignedOutUser,
} from '@/views/security/verification';
import type { Account } from '../account/Account';
import {
  confirmResetAuthenticator,
  confirmResetContact,
  requestPasswordReset,
} from '../authRequests';

const HAS_AUTHENTICATOR = '1';

/**
 * Verifies the user, and returns the token for setting a new password. The token can be empty.
 * Returns null if the reset can't continue.
 */
export async function beginPasswordReset(account: Account): Promise<string | null> {
  const captcha = await requireCaptcha();
  if (!captcha) return null;
  const response = await blockPageWhile(requestPasswordReset(account, captcha));
  if (!responseIsSuccess(response)) {
    showToast(failureMessageOf(response));
    return null;
  }
  const { token = '', isGoogleAuth } = response.data ?? {};
  const items = [contactItem(account, token)];
  if (isGoogleAuth === HAS_AUTHENTICATOR) items.push({ type: 'google' });
  const submit = (fields: VerificationFields) => confirmReset(account, token, fields);
  return (await verifySignedOutUser({ items, submit })) && token;
}

const contactItem = (account: Account, token: string): VerificationItem => ({
  type: account.accountType,
  account: account[account.accountType],
  // Requests a code for a password reset.
  operationType: account.accountType === 'email' ? '3' : '24',
  token,
});

/** The exchange expects both requests, even for accounts without an authenticator app. */
async function confirmReset(
  { accountType }: Account,
  token: string,
  { emailCode = '', smsCode = '', googleCode = '' }: VerificationFields,
): Promise<ApiResult<unknown>> {
  const [contact, authenticator] = await Promise.all([
    confirmResetContact({ token, ...(accountType === 'email' ? { emailCode } : { smsCode }) }),
    confirmResetAuthenticator({ token, googleCode }),
  ]);
  const refusals = [contact, authenticator].filter((response) => !responseIsSuccess(response));
  return refusals.find(({ msg }) => msg) ?? refusals[0] ?? contact;
}
