/*
 * Links or unlinks an account of another service, in the direction that the current `binding`
 * leaves open. Linking first identifies the user at that service, which yields the `pendingToken`
 * for the request, while unlinking sends the user ID of the session. Both go through
 * `changeProtection`, with `proveAsNamed` as the proof and `findLink` to look up the outcome.
 */
import { identifyAt } from '@/data/auth';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { changeProtection } from '../changes/changeProtection';
import { findLink } from './link.lookUp';
import type { LinkedAccount } from './linkedAccounts';
import { proveAsNamed } from './proveAsNamed';

const SERVICES = { GOOGLE: 'google', TELEGRAM: 'telegram' } as const;

/**
 * Narrows the type as well, so that `link` can use it as a key of `SERVICES`.
 */
export const canBeLinked = (type: string): type is keyof typeof SERVICES => type in SERVICES;

/**
 * A function, so that the text is translated when a change is made and not when the module loads.
 */
const words = () => ({ placed: l10nTranslate('mine_changeSuccess') });

async function link(type: keyof typeof SERVICES, shown: string): Promise<boolean> {
  const known = await identifyAt(SERVICES[type]);
  if (!known) return false;
  // Whoever the exchange knows there already signs in to an account of their own.
  if (!known.pendingToken) {
    showToast(l10nTranslate('security_linkedElsewhere'));
    return false;
  }
  return changeProtection(
    {
      key: `link ${type}`,
      path: '/customer/api/user/third/account/bind',
      body: { accountTypeEnum: type, pendingToken: known.pendingToken },
      find: findLink({ type, isLinked: true, shown }),
      proof: proveAsNamed,
    },
    words(),
  );
}

const unlink = (type: string, shown: string) =>
  changeProtection(
    {
      key: `no link ${type}`,
      path: '/customer/api/user/third/account/unbind',
      body: { accountTypeEnum: type, uid: currentSession().uid ?? '' },
      find: findLink({ type, isLinked: false, shown }),
      proof: proveAsNamed,
    },
    words(),
  );

/** Links an account of another service, or lets it go. Answers whether that has come about. */
export async function changeLink({
  thirdLoginType,
  binding,
  title,
}: LinkedAccount): Promise<boolean> {
  // With `binding` null it is unknown whether to link or unlink, so nothing is sent.
  if (!canBeLinked(thirdLoginType) || binding === null) return false;
  const shown = title ?? thirdLoginType;
  return binding ? unlink(thirdLoginType, shown) : link(thirdLoginType, shown);
}
