import { type LoginPrefill, loginPrefillOf, userOf, withNewName } from './loginPrefill';
import type { UserInfo } from './readUserInfo';
import { type SavedAccount, savedAccount } from './savedAccounts';
import { type Credential, currentSession } from './session';

let readBalance: () => string | null = () => null;

/** The balances stand above the session: they tell the total in USDT that the list of accounts shows. */
export const provideBalance = (read: () => string | null) => {
  readBalance = read;
};

type LoginIdentity = Pick<SavedAccount, 'loginAccount' | 'loginAccountType' | 'loginCountryCode'>;

const identityOf = (typed: LoginPrefill | null | undefined): LoginIdentity => ({
  loginAccount: typed?.[typed.accountType] || null,
  loginAccountType: typed?.accountType ?? null,
  loginCountryCode: typed?.accountType === 'mobile' ? typed.countryCode : null,
});

/** An account stays listed under what the user first signed in with, as long as it has that name. */
function knownIdentity(known: SavedAccount, user: UserInfo): LoginIdentity {
  const typed = loginPrefillOf(known);
  const before = userOf(known);
  return identityOf(typed && before ? withNewName(typed, before, user) : typed);
}

/** What the device keeps of an account. */
export function accountToSave(
  { uid, token, credentialGeneration }: Credential,
  user: UserInfo,
  typed?: LoginPrefill,
): SavedAccount {
  const known = savedAccount(uid);
  return {
    uid,
    token,
    credentialGeneration,
    name: user.nickName || user.nickname || user.userAccount || user.email,
    avatarUrl: user.avatarUrl || user.avatar,
    balanceUsdt: (uid === currentSession().uid && readBalance()) || (known?.balanceUsdt ?? null),
    userInfoJson: JSON.stringify(user),
    ...(known?.loginAccount ? knownIdentity(known, user) : identityOf(typed)),
  };
}
