import { type ApiResult, reasonOf, responseIsSuccess } from '@/net/http';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import { requireCaptcha } from '@/views/auth';
import {
  type VerificationFields,
  type VerificationItem,
  verifySecurity,
} from '@/views/security/verification';
import type { Account } from '../account/Account';
import { confirmResetAuthenticator, confirmResetContact, requestReset } from '../queries';

const HAS_AUTHENTICATOR = '1';

/**
 * Answers the token with which a new password can be set, once the user has proved who they are; empty
 * where the exchange sends none, null when it can't go on.
 */
export async function beginPasswordReset(account: Account): Promise<string | null> {
  const captcha = await requireCaptcha();
  if (!captcha) return null;
  const begun = await whileLoading(requestReset(account, captcha));
  if (!responseIsSuccess(begun)) {
    showToast(reasonOf(begun));
    return null;
  }
  const { token = '', isGoogleAuth } = begun.data ?? {};
  const items = [contactItem(account, token)];
  if (isGoogleAuth === HAS_AUTHENTICATOR) items.push({ type: 'google' });
  const submit = (fields: VerificationFields) => confirmReset(account, token, fields);
  return (await verifySecurity({ items, submit })) && token;
}

const contactItem = (account: Account, token: string): VerificationItem => ({
  type: account.accountType,
  account: account[account.accountType],
  operationType: account.accountType === 'email' ? '3' : '24',
  token,
});

/** The exchange wants both, also of an account without an authenticator. */
async function confirmReset(
  { accountType }: Account,
  token: string,
  { emailCode = '', smsCode = '', googleCode = '' }: VerificationFields,
): Promise<ApiResult<unknown>> {
  const [contact, authenticator] = await Promise.all([
    confirmResetContact({ token, ...(accountType === 'email' ? { emailCode } : { smsCode }) }),
    confirmResetAuthenticator({ token, googleCode }),
  ]);
  const refusals = [contact, authenticator].filter((answer) => !responseIsSuccess(answer));
  return refusals.find(({ msg }) => msg) ?? refusals[0] ?? contact;
}
