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

type LoginNameFields = Pick<SavedAccount, 'loginAccount' | 'loginAccountType' | 'loginCountryCode'>;

const loginNameFieldsOf = (typedAccount: LoginPrefill | null | undefined): LoginNameFields => ({
  loginAccount: typedAccount?.[typedAccount.accountType] || null,
  loginAccountType: typedAccount?.accountType ?? null,
  loginCountryCode: typedAccount?.accountType === 'mobile' ? typedAccount.countryCode : null,
});

/**
 * Returns the email address or phone number that the user first signed in with, or the new one if
 * it was changed.
 */
function savedLoginNameFields(saved: SavedAccount, user: UserInfo): LoginNameFields {
  const typedAccount = loginPrefillOf(saved);
  const before = userOf(saved);
  return loginNameFieldsOf(
    typedAccount && before ? withNewLoginName(typedAccount, before, user) : typedAccount,
  );
}

export function createSavedAccount(
  { uid, token, credentialGeneration }: Credential,
  user: UserInfo,
  typedAccount?: LoginPrefill,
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
    ...(saved?.loginAccount ? savedLoginNameFields(saved, user) : loginNameFieldsOf(typedAccount)),
  };
}
