import { createStore } from 'zustand/vanilla';
import { optional, record, text } from '@/lib/read';
import type { PageExtra } from '@/navigation';
import { storedChoice } from '@/platform/storage';
import { readUserInfo, type UserInfo } from './readUserInfo';
import { parseSecret, type SavedAccount } from './savedAccounts';

/** What somebody signs in with: an e-mail address, or a phone number with its country code. */
export type LoginPrefill = NonNullable<PageExtra<'/login'>['loginPrefill']>;

/** How most requests name an account. */
export const accountBody = ({ accountType, email, mobile, countryCode }: LoginPrefill) =>
  accountType === 'email' ? { email } : { mobileNumber: mobile, countryCode };

const NOBODY: LoginPrefill = { accountType: 'email', email: '', mobile: '', countryCode: '' };

/** The account in the sign-in form, as far as it is typed. The form's password has no place here. */
export const signInForm = createStore<LoginPrefill>(() => NOBODY);

const readPrefill = record<LoginPrefill>({
  accountType: (value) => (value === 'email' ? value : 'mobile'),
  email: optional(text, ''),
  mobile: optional(text, ''),
  countryCode: optional(text, ''),
});

/** Saves the next sign-in on this device the typing. The password is kept nowhere. */
export const lastAccount = storedChoice('last_login_account', readPrefill, NOBODY, { of: 'phone' });

/** For an account that is gone for good. */
export function forgetTypedAccount() {
  signInForm.setState(NOBODY);
  lastAccount.set(NOBODY);
}

const byEmail = (email: string): LoginPrefill => ({
  accountType: 'email',
  email,
  mobile: '',
  countryCode: '',
});

const byMobile = (mobile: string, countryCode: string | null): LoginPrefill => ({
  accountType: 'mobile',
  email: '',
  mobile,
  countryCode: withPlus(countryCode),
});

function withPlus(countryCode: string | null): string {
  if (!countryCode || countryCode === '--') return '+1';
  return countryCode.startsWith('+') ? countryCode : `+${countryCode}`;
}

const isEmail = (text: string) => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text);

function fromUser({ userAccount, email, mobileNumber, countryCode }: UserInfo) {
  if (userAccount && isEmail(userAccount)) return byEmail(userAccount);
  if (userAccount && /^\d+$/.test(userAccount)) {
    return byMobile(mobileNumber || userAccount, countryCode);
  }
  if (email) return byEmail(email);
  return mobileNumber ? byMobile(mobileNumber, countryCode) : null;
}

export function userOf({ userInfoJson }: SavedAccount): UserInfo | null {
  try {
    return parseSecret(userInfoJson, readUserInfo);
  } catch {
    return null;
  }
}

/** Fills the sign-in form for an account that must sign in again. */
export function loginPrefillOf(account: SavedAccount): LoginPrefill | null {
  const { loginAccount, loginAccountType, loginCountryCode } = account;
  if (loginAccount) {
    return loginAccountType === 'mobile'
      ? byMobile(loginAccount, loginCountryCode)
      : byEmail(loginAccount);
  }
  const user = userOf(account);
  return user && fromUser(user);
}

/** Nobody can sign in any more with an address or number that the account has given up. */
export function withNewName(typed: LoginPrefill, before: UserInfo, now: UserInfo): LoginPrefill {
  const nameIn = (user: UserInfo) =>
    typed.accountType === 'email' ? user.email?.toLowerCase() : user.mobileNumber;
  const name = typed[typed.accountType].toLowerCase();
  if (!name || name !== nameIn(before) || name === nameIn(now)) return typed;
  const { email, mobileNumber, countryCode } = now;
  if (typed.accountType === 'email' && email) return byEmail(email);
  return mobileNumber ? byMobile(mobileNumber, countryCode) : (fromUser(now) ?? typed);
}

/** What the sign-in page would fill in follows a change of address or number. */
export function renameInForms(before: UserInfo, now: UserInfo) {
  signInForm.setState((typed) => withNewName(typed, before, now));
  const last = lastAccount.get();
  const renamed = withNewName(last, before, now);
  if (renamed !== last) lastAccount.set(renamed);
}
