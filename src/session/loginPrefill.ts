import { createStore } from 'zustand/vanilla';
import type { PageExtra } from '@/navigation';
import { readUserInfo, type UserInfo } from './readUserInfo';
import { parseSecret, type SavedAccount } from './savedAccounts';

/** What somebody signs in with: an e-mail address, or a phone number with its country code. */
export type LoginPrefill = NonNullable<PageExtra<'/login'>['loginPrefill']>;

/** How most requests name an account. */
export const accountBody = ({ accountType, email, mobile, countryCode }: LoginPrefill) =>
  accountType === 'email' ? { email } : { mobileNumber: mobile, countryCode };

/** The account in the sign-in form, as far as it is typed. The form's password has no place here. */
export const signInForm = createStore<LoginPrefill>(() => ({
  accountType: 'email',
  email: '',
  mobile: '',
  countryCode: '',
}));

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

/** Fills the sign-in form for an account that must sign in again. */
export function loginPrefillOf(account: SavedAccount): LoginPrefill | null {
  const { loginAccount, loginAccountType, loginCountryCode, userInfoJson } = account;
  if (loginAccount) {
    return loginAccountType === 'mobile'
      ? byMobile(loginAccount, loginCountryCode)
      : byEmail(loginAccount);
  }
  try {
    return fromUser(parseSecret(userInfoJson, readUserInfo));
  } catch {
    return null;
  }
}
