import { checkEmail, checkPhoneNumber } from '@/data/auth';
import {
  currentSession,
  isChangingAccount,
  isSignedIn,
  type LoginPrefill,
  lastAccount,
  signInForm,
} from '@/session';

/** An e-mail address, or a phone number with its dial code: whichever `accountType` names. */
export type Account = LoginPrefill;

export const emptyAccount = (accountType: Account['accountType'] = 'email'): Account => ({
  accountType,
  email: '',
  mobile: '',
  countryCode: '',
});

/** By which it is found: the dial code is known of e-mail accounts, too, and says nothing of them. */
export const addressOf = ({ accountType, email, countryCode, mobile }: Account): string =>
  accountType === 'email' ? email : `${countryCode} ${mobile}`;

export function isComplete({ accountType, email, mobile, countryCode }: Account): boolean {
  return accountType === 'email'
    ? checkEmail(email).valid
    : checkPhoneNumber(mobile).valid && countryCode !== '';
}

const isNamed = (account: Account) => account[account.accountType] !== '';

/**
 * What the sign-in form begins with: what was typed last, else who signed in last. Whoever has an
 * account open, or has just put it aside, has come with another one.
 */
export function firstAccount(): Account {
  if (isSignedIn(currentSession()) || isChangingAccount()) return emptyAccount();
  return [signInForm.getState(), lastAccount.get()].find(isNamed) ?? emptyAccount();
}
