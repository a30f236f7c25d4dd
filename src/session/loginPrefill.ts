import { createStore } from 'zustand/vanilla';
import { optional, record, text } from '@/lib/read';
import type { PageExtra } from '@/navigation';
import { storedSetting } from '@/platform/storage';
import { readUserInfo, type UserInfo } from './readUserInfo';
import { parseSecretJson, type SavedAccount } from './savedAccounts';

/** Name of an account for signing in: an email address, or a phone number with its country code. */
export type LoginPrefill = NonNullable<PageExtra<'/login'>['loginPrefill']>;

/** Returns the account in the form that most requests expect. */
export const accountRequestBody = ({ accountType, email, mobile, countryCode }: LoginPrefill) =>
  accountType === 'email' ? { email } : { mobileNumber: mobile, countryCode };

const EMPTY_PREFILL: LoginPrefill = {
  accountType: 'email',
  email: '',
  mobile: '',
  countryCode: '',
};

/** Account in the sign-in form, as typed so far. The password must not be stored here. */
export const signInForm = createStore<LoginPrefill>(() => EMPTY_PREFILL);

const readPrefill = record<LoginPrefill>({
  accountType: (value) => (value === 'email' ? value : 'mobile'),
  email: optional(text, ''),
  mobile: optional(text, ''),
  countryCode: optional(text, ''),
});

/**
 * Account of the last sign-in on this device, to prefill the next one. The password is never
 * stored.
 */
export const lastAccount = storedSetting('last_login_account', readPrefill, EMPTY_PREFILL, {
  of: 'phone',
});

/** Called when the account was deleted. */
export function forgetTypedAccount() {
  signInForm.setState(EMPTY_PREFILL);
  lastAccount.set(EMPTY_PREFILL);
}

const emailPrefill = (email: string): LoginPrefill => ({
  accountType: 'email',
  email,
  mobile: '',
  countryCode: '',
});

const mobilePrefill = (mobile: string, countryCode: string | null): LoginPrefill => ({
  accountType: 'mobile',
  email: '',
  mobile,
  countryCode: toCallingCode(countryCode),
});

/** Adds the plus sign if it is missing. Returns "+1" if there is no code, or only `--`. */
function toCallingCode(countryCode: string | null): string {
  if (!countryCode || countryCode === '--') return '+1';
  return countryCode.startsWith('+') ? countryCode : `+${countryCode}`;
}

const isEmail = (text: string) => /^[^\s@]+@[^\s@]+\.[^\s@]+$/.test(text);

function prefillOfUser({ userAccount, email, mobileNumber, countryCode }: UserInfo) {
  if (userAccount && isEmail(userAccount)) return emailPrefill(userAccount);
  if (userAccount && /^\d+$/.test(userAccount)) {
    return mobilePrefill(mobileNumber || userAccount, countryCode);
  }
  if (email) return emailPrefill(email);
  return mobileNumber ? mobilePrefill(mobileNumber, countryCode) : null;
}

export function userOf({ userInfoJson }: SavedAccount): UserInfo | null {
  try {
    return parseSecretJson(userInfoJson, readUserInfo);
  } catch {
    return null;
  }
}

/**
 * Returns what to prefill in the sign-in form if a saved account has to sign in again. Null if
 * nothing is known.
 */
export function loginPrefillOf(account: SavedAccount): LoginPrefill | null {
  const { loginAccount, loginAccountType, loginCountryCode } = account;
  if (loginAccount) {
    return loginAccountType === 'mobile'
      ? mobilePrefill(loginAccount, loginCountryCode)
      : emailPrefill(loginAccount);
  }
  const user = userOf(account);
  return user && prefillOfUser(user);
}

/**
 * Replaces an email address or phone number that was changed, as the user can no longer sign in
 * with the old one.
 */
export function withNewLoginName(
  typed: LoginPrefill,
  before: UserInfo,
  now: UserInfo,
): LoginPrefill {
  const nameIn = (user: UserInfo) =>
    typed.accountType === 'email' ? user.email?.toLowerCase() : user.mobileNumber;
  const name = typed[typed.accountType].toLowerCase();
  if (!name || name !== nameIn(before) || name === nameIn(now)) return typed;
  const { email, mobileNumber, countryCode } = now;
  if (typed.accountType === 'email' && email) return emailPrefill(email);
  return mobileNumber ? mobilePrefill(mobileNumber, countryCode) : (prefillOfUser(now) ?? typed);
}

/**
 * Updates the prefilled sign-in form after the user's email address or phone number was changed.
 */
export function updateSignInForm(before: UserInfo, now: UserInfo) {
  signInForm.setState((typed) => withNewLoginName(typed, before, now));
  const last = lastAccount.get();
  const renamed = withNewLoginName(last, before, now);
  if (renamed !== last) lastAccount.set(renamed);
}
