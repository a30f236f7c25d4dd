import type { Action } from '@/data/sending';
import { type ApiResult, failure, reasonOf } from '@/net/http';
import { l10nTranslate } from '@/texts';
import type { ToastKind } from '@/ui-kit/Toast/showToast';
import { sendAndTell, type Telling } from '@/views/sending';
import type { Account } from '../account/Account';
import { findRegistration } from '../account.lookUp';
import { LOGIN_TYPES, type PendingIdentity, readToken } from '../queries';

type Opened = ApiResult<{ readonly token: string }>;

/** The page shows it by itself, but not after "Checking: …", when it may have been left. */
function tellLate({ isNamed, say }: Telling, text: string, kind?: ToastKind) {
  if (isNamed) say(text, kind);
}

/**
 * The last step of a registration: the account is there from now on, however the answer comes about.
 * Without a token, when that was lost, the user signs in like everybody else.
 */
async function openAccount(
  account: Account,
  request: Pick<Action<unknown>, 'path' | 'body' | 'isTap'>,
): Promise<Opened> {
  const outcome = await sendAndTell(
    {
      // What has come of one address says nothing of another.
      key: `registration ${account[account.accountType]}`,
      // After a reload nobody is kept waiting: an account can't be opened twice.
      mayRepeat: true,
      needsAnswer: true,
      ...request,
      read: readToken,
      find: findRegistration(account),
    },
    {
      onPlaced: (_outcome, telling) => tellLate(telling, l10nTranslate('sending_done'), 'success'),
      onRefused: (refusal, telling) => tellLate(telling, reasonOf(refusal)),
    },
  );
  switch (outcome?.kind) {
    case 'placed':
      return { ...failure('0', ''), succ: true, data: outcome.data ?? { token: '' } };
    case 'refused':
      return failure(outcome.code, outcome.message);
    default:
      return failure('-1', '');
  }
}

/** Answers the token of the new account's session. */
export const confirmRegistration = (account: Account, token: string, code: string) =>
  openAccount(
    account,
    account.accountType === 'email'
      ? { path: '/spot/api/auth/v2/user/reg_email_confirm', body: { token, emailCode: code } }
      : { path: '/spot/api/auth/v2/user/reg_mobile_confirm', body: { token, smsCode: code } },
  );

/** The same for somebody whom another service knows. */
export const confirmLinkedRegistration = (
  { service, pendingToken }: PendingIdentity,
  account: Account,
  token: string,
  emailCode: string,
) =>
  openAccount(account, {
    path: '/spot/api/user/third/reg_confirm',
    // A code that is complete sends itself.
    isTap: false,
    body: { loginType: LOGIN_TYPES[service], pendingToken, token, emailCode },
  });
