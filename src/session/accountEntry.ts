import type { LoginPrefill } from './loginPrefill';
import type { UserInfo } from './readUserInfo';
import { type SavedAccount, savedAccount } from './savedAccounts';
import { type Credential, currentSession } from './session';

let readBalance: () => string | null = () => null;

/** The balances stand above the session: they tell the total in USDT that the list of accounts shows. */
export const provideBalance = (read: () => string | null) => {
  readBalance = read;
};

type LoginIdentity = Pick<SavedAccount, 'loginAccount' | 'loginAccountType' | 'loginCountryCode'>;

const identityOf = (typed: LoginPrefill | undefined): LoginIdentity => ({
  loginAccount: typed?.[typed.accountType] || null,
  loginAccountType: typed?.accountType ?? null,
  loginCountryCode: typed?.accountType === 'mobile' ? typed.countryCode : null,
});

/** What the device keeps of an account. It stays listed under what the user first signed in with. */
export function accountEntry(
  { uid, token, credentialGeneration }: Credential,
  user: UserInfo,
  typed?: LoginPrefill,
): SavedAccount {
  const known = savedAccount(uid);
  const { loginAccount, loginAccountType, loginCountryCode } = known?.loginAccount
    ? known
    : identityOf(typed);
  return {
    uid,
    token,
    credentialGeneration,
    name: user.nickName || user.nickname || user.userAccount || user.email,
    avatarUrl: user.avatarUrl || user.avatar,
    balanceUsdt: (uid === currentSession().uid && readBalance()) || (known?.balanceUsdt ?? null),
    userInfoJson: JSON.stringify(user),
    loginAccount,
    loginAccountType,
    loginCountryCode,
  };
}
