import { type LoginPrefill, loginPrefillOf, userOf, withNewLoginName } from './loginPrefill';
import type { UserInfo } from './readUserInfo';
import { findSavedAccount, type SavedAccount } from './savedAccounts';
import { type Credential, currentSession } from './session';

let readBalance: () => string | null = () => null;

/**
 * Sets the function that returns the total balance in USDT, for the list of accounts. `session`
 * can't import the balances, as they depend on it.
 */
export const provideBalance = (read: () => string | null) => {
  readBalance = read;
};

type LoginIdentity = Pick<SavedAccount, 'loginAccount' | 'loginAccountType' | 'loginCountryCode'>;

const identityOf = (typed: LoginPrefill | null | undefined): LoginIdentity => ({
  loginAccount: typed?.[typed.accountType] || null,
  loginAccountType: typed?.accountType ?? null,
  loginCountryCode: typed?.accountType === 'mobile' ? typed.countryCode : null,
});

/**
 * Returns the email address or phone number that the user first signed in with, or the new one if
 * it was changed.
 */
function savedIdentity(saved: SavedAccount, user: UserInfo): LoginIdentity {
  const typed = loginPrefillOf(saved);
  const before = userOf(saved);
  return identityOf(typed && before ? withNewLoginName(typed, before, user) : typed);
}

export function createSavedAccount(
  { uid, token, credentialGeneration }: Credential,
  user: UserInfo,
  typed?: LoginPrefill,
): SavedAccount {
  const saved = findSavedAccount(uid);
  return {
    uid,
    token,
    credentialGeneration,
    name: user.nickName || user.nickname || user.userAccount || user.email,
    avatarUrl: user.avatarUrl || user.avatar,
    balanceUsdt: (uid === currentSession().uid && readBalance()) || (saved?.balanceUsdt ?? null),
    userInfoJson: JSON.stringify(user),
    ...(saved?.loginAccount ? savedIdentity(saved, user) : identityOf(typed)),
  };
}
