import { optional, record, text } from '@/lib/read';
import { readStoredJson, writeStoredJson } from '@/platform/storage';
import { signInForm } from '@/session';
import { type Account, emptyAccount } from './Account';

const STORED = 'last_login_account';

const read = record<Account>({
  accountType: (value) => (value === 'email' ? value : 'mobile'),
  email: optional(text, ''),
  mobile: optional(text, ''),
  countryCode: optional(text, ''),
});

const isNamed = (account: Account) => account[account.accountType] !== '';

/** Saves the next sign-in on this device the typing. The password is kept nowhere. */
export const rememberAccount = (account: Account) => writeStoredJson(STORED, account);

/** What the sign-in form begins with: what was typed last, else who signed in last. */
export function firstAccount(): Account {
  const typed = signInForm.getState();
  if (isNamed(typed)) return typed;
  const remembered = readStoredJson(STORED, read, emptyAccount());
  return isNamed(remembered) ? remembered : emptyAccount();
}
