import { checkEmail, checkPhoneNumber } from '@/data/fieldChecks';
import type { LoginPrefill } from '@/session';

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
