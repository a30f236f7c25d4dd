/*
 * Switches the link to an account of another service on or off, depending on its current
 * `binding`. To link, the user first signs in at that service, and the `pendingToken` from there
 * goes into the request. To unlink, the service and the user ID are enough.
 * `changeSecuritySetting` handles both requests, with `verifyAsRequired` for the verification and
 * `accountLinkLookUp` for finding out the result.
 */
import { signInAtService } from '@/data/auth';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { changeSecuritySetting } from '../changes/changeSecuritySetting';
import { accountLinkLookUp } from './accountLink.lookUp';
import type { LinkedAccount } from './linkedAccounts';
import { verifyAsRequired } from './verifyAsRequired';

/**
 * Maps the exchange's names to those that `signInAtService` takes. The keys also decide which
 * services can be linked at all.
 */
const SERVICES = { GOOGLE: 'google', TELEGRAM: 'telegram' } as const;

export const canBeLinked = (type: string): type is keyof typeof SERVICES => type in SERVICES;

/**
 * Called for each change, so that the text follows the language in use at that time.
 */
const successMessage = () => ({ placed: l10nTranslate('mine_changeSuccess') });

async function link(type: keyof typeof SERVICES, serviceName: string): Promise<boolean> {
  const thirdPartyUser = await signInAtService(SERVICES[type]);
  // Without a user from the service there is no token to send, so it stops here without a message.
  if (!thirdPartyUser) return false;
  // The exchange sends no `pendingToken` if the external account is already linked to another user.
  if (!thirdPartyUser.pendingToken) {
    showToast(l10nTranslate('security_linkedElsewhere'));
    return false;
  }
  return changeSecuritySetting(
    {
      key: `link ${type}`,
      path: '/customer/api/user/third/account/bind',
      body: { accountTypeEnum: type, pendingToken: thirdPartyUser.pendingToken },
      lookUp: accountLinkLookUp({ type, isLinked: true, shown: serviceName }),
      verification: verifyAsRequired,
    },
    successMessage(),
  );
}

/**
 * The two directions have different values of `key`, such as `link GOOGLE` and `no link GOOGLE`,
 * so they can be told apart.
 */
const unlink = (type: string, serviceName: string) =>
  changeSecuritySetting(
    {
      key: `no link ${type}`,
      path: '/customer/api/user/third/account/unbind',
      body: { accountTypeEnum: type, uid: currentSession().uid ?? '' },
      lookUp: accountLinkLookUp({ type, isLinked: false, shown: serviceName }),
      verification: verifyAsRequired,
    },
    successMessage(),
  );

/** Links or unlinks an account of another service. Returns whether that succeeded. */
export async function toggleAccountLink({
  thirdLoginType,
  binding,
  title,
}: LinkedAccount): Promise<boolean> {
  // Null would otherwise be treated like false below and start linking an account that may already
  // be linked.
  if (!canBeLinked(thirdLoginType) || binding === null) return false;
  // The title is only for display. The requests use `thirdLoginType`.
  const serviceName = title ?? thirdLoginType;
  return binding ? unlink(thirdLoginType, serviceName) : link(thirdLoginType, serviceName);
}
