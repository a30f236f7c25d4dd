import { checkEmail, checkPhoneNumber } from '@/data/auth';
import {
  currentSession,
  isChangingAccount,
  isSignedIn,
  type LoginPrefill,
  lastAccount,
  signInForm,
} from '@/session';

/**
 * Login name: an email address, or a phone number with its dial code (`countryCode`). `accountType`
 * is the name of the field that contains it, so `account[account.accountType]` returns it without
 * the dial code.
 */
export type Account = LoginPrefill;

export const emptyAccount = (accountType: Account['accountType'] = 'email'): Account => ({
  accountType,
  email: '',
  mobile: '',
  countryCode: '',
});

/**
 * Returns the email address, or the phone number with its dial code. `countryCode` can be set for
 * email accounts too, where it has no meaning.
 */
export const loginNameOf = ({ accountType, email, countryCode, mobile }: Account): string =>
  accountType === 'email' ? email : `${countryCode} ${mobile}`;

export function isComplete({ accountType, email, mobile, countryCode }: Account): boolean {
  return accountType === 'email'
    ? checkEmail(email).valid
    : checkPhoneNumber(mobile).valid && countryCode !== '';
}

const hasLoginName = (account: Account) => account[account.accountType] !== '';

/**
 * Returns the account to fill in on the sign-in form: the one typed last, else the one that signed
 * in last. Empty while the user is signed in or switching accounts, because they want to sign in
 * with a different one.
 */
export function accountToPrefill(): Account {
  if (isSignedIn(currentSession()) || isChangingAccount()) return emptyAccount();
  return [signInForm.getState(), lastAccount.get()].find(hasLoginName) ?? emptyAccount();
}
