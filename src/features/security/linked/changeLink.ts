import { identifyAt } from '@/data/auth';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { changeWithNamedProof } from './changeWithNamedProof';
import { fetchLinkedAccounts, type LinkedAccount } from './linkedAccounts';

const SERVICES = { GOOGLE: 'google', TELEGRAM: 'telegram' } as const;

export const canBeLinked = (type: string): type is keyof typeof SERVICES => type in SERVICES;

const isLinked = async (type: string) =>
  (await fetchLinkedAccounts()).some((one) => one.thirdLoginType === type && one.binding);

async function link(type: keyof typeof SERVICES): Promise<boolean> {
  const known = await identifyAt(SERVICES[type]);
  if (!known) return false;
  // Whoever the exchange knows there already signs in to an account of their own.
  if (!known.pendingToken) {
    showToast(l10nTranslate('security_linkedElsewhere'));
    return false;
  }
  return changeWithNamedProof({
    path: '/customer/api/user/third/account/bind',
    body: { accountTypeEnum: type, pendingToken: known.pendingToken },
    isDone: () => isLinked(type),
  });
}

const unlink = (type: string) =>
  changeWithNamedProof({
    path: '/customer/api/user/third/account/unbind',
    body: { accountTypeEnum: type, uid: currentSession().uid ?? '' },
    isDone: async () => !(await isLinked(type)),
  });

/** Links an account of another service, or lets it go. Answers whether that has come about. */
export async function changeLink({ thirdLoginType, binding }: LinkedAccount): Promise<boolean> {
  if (!canBeLinked(thirdLoginType)) return false;
  const isDone = await (binding ? unlink(thirdLoginType) : link(thirdLoginType));
  if (isDone) showToast(l10nTranslate('mine_changeSuccess'), 'success');
  return isDone;
}
