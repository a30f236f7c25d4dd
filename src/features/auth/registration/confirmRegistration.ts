import type { Action } from '@/data/sending';
import { type ApiResult, failure, failureMessageOf } from '@/net/http';
import { l10nTranslate } from '@/texts';
import type { ToastKind } from '@/ui-kit/Toast/showToast';
import { type OutcomeReporter, sendAndShowOutcome } from '@/views/sending';
import type { Account } from '../account/Account';
import { registrationLookUp } from '../account.lookUp';
import { LOGIN_SERVICE_CODES, readTokenResponse, type UnlinkedIdentity } from '../authRequests';

type RegistrationResponse = ApiResult<{ readonly token: string }>;

/**
 * Shows the result as a message if the page may no longer show it: after "Checking: …", or when the
 * user has left.
 */
function reportLateOutcome(
  { hasTitle, showMessage }: OutcomeReporter,
  text: string,
  kind?: ToastKind,
) {
  if (hasTitle) showMessage(text, kind);
}

/**
 * Last step of a registration: creates the account. If it was created but the response was lost,
 * the result is a success with an empty token, and the user has to sign in.
 */
async function createAccount(
  account: Account,
  request: Pick<Action<unknown>, 'path' | 'body' | 'isTap'>,
): Promise<RegistrationResponse> {
  const outcome = await sendAndShowOutcome(
    {
      // Separate keys, so that a pending registration doesn't block that of another account.
      key: `registration ${account[account.accountType]}`,
      // An account can't be created twice. After a reload the user can therefore register again
      // without waiting for the earlier attempt.
      mayRepeat: true,
      needsResponse: true,
      ...request,
      read: readTokenResponse,
      lookUp: registrationLookUp(account),
    },
    {
      onPlaced: (_outcome, reporter) =>
        reportLateOutcome(reporter, l10nTranslate('sending_done'), 'success'),
      onRefused: (refusal, reporter) => reportLateOutcome(reporter, failureMessageOf(refusal)),
    },
  );
  switch (outcome?.kind) {
    case 'placed':
      return { ...failure('0', ''), succ: true, data: outcome.data ?? { token: '' } };
    case 'refused':
      return failure(outcome.code, outcome.message);
    // The user has already been informed. Code -1 keeps the form from showing another message.
    default:
      return failure('-1', '');
  }
}

/** Creates the account. The result contains its session token. */
export const confirmRegistration = (account: Account, token: string, code: string) =>
  createAccount(
    account,
    account.accountType === 'email'
      ? { path: '/spot/api/auth/v2/user/reg_email_confirm', body: { token, emailCode: code } }
      : { path: '/spot/api/auth/v2/user/reg_mobile_confirm', body: { token, smsCode: code } },
  );

/** Same as `confirmRegistration`, for users of Google, Telegram or Apple. */
export const confirmLinkedRegistration = (
  { service, pendingToken }: UnlinkedIdentity,
  account: Account,
  token: string,
  emailCode: string,
) =>
  createAccount(account, {
    path: '/spot/api/user/third/reg_confirm',
    // The code is sent automatically as soon as it is complete, not by a tap.
    isTap: false,
    body: { loginType: LOGIN_SERVICE_CODES[service], pendingToken, token, emailCode },
  });
