import { checkEmail, checkPhoneNumber } from '@/data/auth';
import { optional, record, text } from '@/lib/read';
import { storedChoice } from '@/platform/storage';
import { currentSession, isSignedIn, type LoginPrefill, signInForm } from '@/session';

/** An e-mail address, or a phone number with its dial code: whichever `accountType` names. */
export type Account = LoginPrefill;

export const emptyAccount = (accountType: Account['accountType'] = 'email'): Account => ({
  accountType,
  email: '',
  mobile: '',
  countryCode: '',
});

export function isComplete({ accountType, email, mobile, countryCode }: Account): boolean {
  return accountType === 'email'
    ? checkEmail(email).valid
    : checkPhoneNumber(mobile).valid && countryCode !== '';
}

const readAccount = record<Account>({
  accountType: (value) => (value === 'email' ? value : 'mobile'),
  email: optional(text, ''),
  mobile: optional(text, ''),
  countryCode: optional(text, ''),
});

/** Saves the next sign-in on this device the typing. The password is kept nowhere. */
export const lastAccount = storedChoice('last_login_account', readAccount, emptyAccount(), {
  of: 'phone',
});

const isNamed = (account: Account) => account[account.accountType] !== '';

/**
 * What the sign-in form begins with: what was typed last, else who signed in last. Who is signed in
 * has come to add another account.
 */
export const firstAccount = (): Account =>
  (isSignedIn(currentSession())
    ? undefined
    : [signInForm.getState(), lastAccount.get()].find(isNamed)) ?? emptyAccount();
