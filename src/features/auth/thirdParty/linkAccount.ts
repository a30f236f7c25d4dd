import {
  failureMessageOf,
  isUndecided,
  mayHaveReachedExchange,
  responseIsSuccess,
} from '@/net/http';
import { l10nTranslate } from '@/texts';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showToast } from '@/ui-kit/Toast/showToast';
import { requireCaptcha } from '@/views/auth';
import type { VerificationFields, VerificationItem } from '@/views/security/verification';
import { type Account, emptyAccount } from '../account/Account';
import {
  checkCanLinkAccount,
  requestAccountLink,
  requestSignIn,
  type UnlinkedIdentity,
} from '../authRequests';
import { beginRegistration } from '../registration/beginRegistration';
import { confirmLinkedRegistration } from '../registration/confirmRegistration';
import { signInWithCodes } from '../signIn/finishSignIn';

/** `type` in the response of `requestSignIn` for accounts with an authenticator app. */
const HAS_AUTHENTICATOR = '1';

/**
 * Links the user's Google, Telegram or Apple account to their exchange account, and signs them in.
 * Returns whether they are signed in.
 */
export async function linkAccount(
  identity: UnlinkedIdentity,
  account: Account,
  password: string,
): Promise<boolean> {
  const linkCheck = await blockPageWhile(checkCanLinkAccount(account, identity.pendingToken));
  if (!responseIsSuccess(linkCheck)) return showFailure(failureMessageOf(linkCheck));
  const captcha = await requireCaptcha();
  if (!captcha) return false;
  const signInStart = await blockPageWhile(requestSignIn(account, password, captcha));
  if (!responseIsSuccess(signInStart)) return showFailure(failureMessageOf(signInStart));

  const { accountType } = account;
  const contactItem = {
    type: accountType,
    // Requests a code for signing in.
    operationType: accountType === 'email' ? '4' : '25',
    account: account[accountType],
    token: signInStart.data?.token ?? '',
    autoSend: true,
  };
  // A linked service can sign in without codes from now on, so linking requires all factors of the
  // account.
  const items: VerificationItem[] =
    signInStart.data?.type === HAS_AUTHENTICATOR
      ? [contactItem, { type: 'google' }]
      : [contactItem];
  let mayBeLinked = false;
  const link = async (codes: VerificationFields) => {
    const response = await requestAccountLink(identity, account, codes);
    mayBeLinked ||= mayHaveReachedExchange(response);
    // If only the response was lost, the account is linked already: the code is used up, and a new
    // one would be refused.
    const isAlreadyLinked =
      mayBeLinked && !responseIsSuccess(response) && (await isLinked(identity, account));
    return isAlreadyLinked ? { ...response, code: '0', succ: true, data: { token: '' } } : response;
  };
  return signInWithCodes(items, link, { account, password });
}

/**
 * Returns whether the account has been linked in the meantime. Only for accounts that
 * `checkCanLinkAccount` accepted before, as it refuses linked ones.
 */
async function isLinked({ pendingToken }: UnlinkedIdentity, account: Account): Promise<boolean> {
  const linkCheck = await checkCanLinkAccount(account, pendingToken);
  return !responseIsSuccess(linkCheck) && !isUndecided(linkCheck);
}

/**
 * Creates an exchange account for a user of Google, Telegram or Apple, and signs them in. Returns
 * whether they are signed in.
 */
export async function registerLinkedAccount(
  identity: UnlinkedIdentity,
  email: string,
  password: string,
  invitedCode: string | null,
): Promise<boolean> {
  const account = { ...emptyAccount(), email };
  const token = await beginRegistration({ account, password, invitedCode });
  if (token === null) return false;
  if (token === '') return showFailure(l10nTranslate('authentication_registerFailed'));
  const contactItem = { type: 'email', operationType: '1', account: email, token } as const;
  const confirm = ({ emailCode = '' }: VerificationFields) =>
    confirmLinkedRegistration(identity, account, token, emailCode);
  return signInWithCodes([contactItem], confirm, { account, password, isNew: true });
}

function showFailure(message: string): false {
  showToast(message);
  return false;
}
