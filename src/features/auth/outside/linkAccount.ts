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
  requestAccountLink as requestLink,
  requestSignIn,
  type UnlinkedIdentity,
} from '../queries';
import { beginRegistration } from '../registration/beginRegistration';
import { confirmLinkedRegistration } from '../registration/openAccount';
import { signInWithCodes } from '../signIn/finishSignIn';

/** `type` in the response of `requestSignIn` for accounts with an authenticator app. */
const BY_AUTHENTICATOR = '1';

/**
 * Links the user's Google, Telegram or Apple account to their exchange account, and signs them in.
 * Returns whether they are signed in.
 */
export async function linkAccount(
  identity: UnlinkedIdentity,
  account: Account,
  password: string,
): Promise<boolean> {
  const allowed = await blockPageWhile(checkCanLinkAccount(account, identity.pendingToken));
  if (!responseIsSuccess(allowed)) return refuse(failureMessageOf(allowed));
  const captcha = await requireCaptcha();
  if (!captcha) return false;
  const begun = await blockPageWhile(requestSignIn(account, password, captcha));
  if (!responseIsSuccess(begun)) return refuse(failureMessageOf(begun));

  const { accountType } = account;
  const item = {
    type: accountType,
    operationType: accountType === 'email' ? '4' : '25',
    account: account[accountType],
    token: begun.data?.token ?? '',
    autoSend: true,
  };
  // A linked service can sign in without codes from now on, so linking requires all factors of the
  // account.
  const items: VerificationItem[] =
    begun.data?.type === BY_AUTHENTICATOR ? [item, { type: 'google' }] : [item];
  let mayBeLinked = false;
  const link = async (codes: VerificationFields) => {
    const linked = await requestLink(identity, account, codes);
    mayBeLinked ||= mayHaveReachedExchange(linked);
    // If only the response was lost, the account is linked already: the code is used up, and a new
    // one would be refused.
    const isThere =
      mayBeLinked && !responseIsSuccess(linked) && (await isLinked(identity, account));
    return isThere ? { ...linked, code: '0', succ: true, data: { token: '' } } : linked;
  };
  return signInWithCodes(items, link, { account, password });
}

/**
 * Returns whether the account has been linked in the meantime. Only for accounts that `checkCanLinkAccount`
 * accepted before, as it refuses linked ones.
 */
async function isLinked({ pendingToken }: UnlinkedIdentity, account: Account): Promise<boolean> {
  const allowed = await checkCanLinkAccount(account, pendingToken);
  return !responseIsSuccess(allowed) && !isUndecided(allowed);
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
  if (token === '') return refuse(l10nTranslate('authentication_registerFailed'));
  const item = { type: 'email', operationType: '1', account: email, token } as const;
  const confirm = ({ emailCode = '' }: VerificationFields) =>
    confirmLinkedRegistration(identity, account, token, emailCode);
  return signInWithCodes([item], confirm, { account, password, isNew: true });
}

function refuse(message: string): false {
  showToast(message);
  return false;
}
