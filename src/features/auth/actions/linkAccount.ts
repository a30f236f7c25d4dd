/*
 * Signs in somebody who comes with a pending identity from another service, either through an
 * existing account or through a new one. Both ways first obtain a token, pass it to `askForCode`,
 * and complete the sign-in inside its callback. Their result is whether that code step was passed.
 */
import { responseIsSuccess } from '@/net/http';
import { showToast } from '@/ui-kit/Toast/showToast';
import { passCaptcha } from '@/views/captcha';
import { type Account, emptyAccount } from '../Account';
import {
  checkLink,
  confirmLinkedRegistration,
  type PendingIdentity,
  linkAccount as requestLink,
} from '../queries/outsideAccount';
import { requestSignIn } from '../queries/signIn';
import { askForCode } from './askForCode';
import { beginRegistration } from './beginRegistration';
import { signInWithToken } from './signInWithToken';
import { whileLoading } from './whileLoading';

/** Links somebody known to another service with the account that they have here, and signs them in. */
export async function linkAccount(
  identity: PendingIdentity,
  account: Account,
  password: string,
): Promise<boolean> {
  // Comes before the captcha and the code, so that the user doesn't go through them for an account
  // that the exchange won't link.
  const allowed = await whileLoading(checkLink(account, identity.pendingToken));
  if (!responseIsSuccess(allowed)) return refuse(allowed.msg);
  const captcha = await passCaptcha();
  if (!captcha.data) return refuse(captcha.msg);
  const begun = await whileLoading(requestSignIn(account, password, captcha.data));
  if (!responseIsSuccess(begun)) return refuse(begun.msg);

  // The type is also the name of the field to read, so a phone number goes into `account` without
  // its dial code.
  const { accountType } = account;
  const item = {
    type: accountType,
    operationType: accountType === 'email' ? '4' : '25',
    account: account[accountType],
    token: begun.data?.token ?? '',
  };
  return askForCode(item, async (code) => {
    const linked = await requestLink(identity, account, code);
    // Hands the failed response back to the code step, and no sign-in is attempted.
    if (!responseIsSuccess(linked)) return linked;
    return signInWithToken(linked.data?.token, { account, password });
  });
}

/** Opens an account for somebody known to another service, and signs them in. */
export async function registerLinkedAccount(
  identity: PendingIdentity,
  email: string,
  password: string,
  invitedCode: string | null,
): Promise<boolean> {
  // `emptyAccount` defaults to the email type, so the address is all that has to be filled in.
  const account = { ...emptyAccount(), email };
  const token = await beginRegistration({ account, password, invitedCode });
  if (!token) return false;
  const item = { type: 'email', operationType: '1', account: email, token } as const;
  return askForCode(item, async (code) => {
    // Uses the same token as the code step, which ties the code to this registration.
    const registered = await confirmLinkedRegistration(identity, token, code);
    if (!responseIsSuccess(registered)) return registered;
    return signInWithToken(registered.data?.token, { account, password });
  });
}

function refuse(message: string): false {
  showToast(message);
  return false;
}
