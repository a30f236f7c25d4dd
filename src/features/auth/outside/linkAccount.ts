import { isUnanswered, mayHaveArrived, reasonOf, responseIsSuccess } from '@/net/http';
import { l10nTranslate } from '@/texts';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { showToast } from '@/ui-kit/Toast/showToast';
import { requireCaptcha } from '@/views/auth';
import type { VerificationFields, VerificationItem } from '@/views/security/verification';
import { type Account, emptyAccount } from '../account/Account';
import {
  checkLink,
  type PendingIdentity,
  linkAccount as requestLink,
  requestSignIn,
} from '../queries';
import { beginRegistration } from '../registration/beginRegistration';
import { confirmLinkedRegistration } from '../registration/openAccount';
import { signInWithCodes } from '../signIn/finishSignIn';

/** The second factor of an account, as the first step of a sign-in names it. */
const BY_AUTHENTICATOR = '1';

/** Links somebody known to another service with the account that they have here, and signs them in. */
export async function linkAccount(
  identity: PendingIdentity,
  account: Account,
  password: string,
): Promise<boolean> {
  const allowed = await whileLoading(checkLink(account, identity.pendingToken));
  if (!responseIsSuccess(allowed)) return refuse(reasonOf(allowed));
  const captcha = await requireCaptcha();
  if (!captcha) return false;
  const begun = await whileLoading(requestSignIn(account, password, captcha));
  if (!responseIsSuccess(begun)) return refuse(reasonOf(begun));

  const { accountType } = account;
  const item = {
    type: accountType,
    operationType: accountType === 'email' ? '4' : '25',
    account: account[accountType],
    token: begun.data?.token ?? '',
    autoSend: true,
  };
  // What is linked signs in by itself from now on, so it takes all that the account asks for.
  const items: VerificationItem[] =
    begun.data?.type === BY_AUTHENTICATOR ? [item, { type: 'google' }] : [item];
  let mayBeLinked = false;
  const link = async (codes: VerificationFields) => {
    const linked = await requestLink(identity, account, codes);
    mayBeLinked ||= mayHaveArrived(linked);
    // Where only the answer was lost, the code is spent, and no other would be taken.
    const isThere =
      mayBeLinked && !responseIsSuccess(linked) && (await isLinked(identity, account));
    return isThere ? { ...linked, code: '0', succ: true, data: { token: '' } } : linked;
  };
  return signInWithCodes(items, link, { account, password });
}

/** For an account that could be linked before: once it is, the exchange refuses another link. */
async function isLinked({ pendingToken }: PendingIdentity, account: Account): Promise<boolean> {
  const allowed = await checkLink(account, pendingToken);
  return !responseIsSuccess(allowed) && !isUnanswered(allowed);
}

/** Opens an account for somebody known to another service, and signs them in. */
export async function registerLinkedAccount(
  identity: PendingIdentity,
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
