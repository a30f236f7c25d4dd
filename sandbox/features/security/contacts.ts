import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { type Contact, type Mobile, mobileText } from '../../PendingFlows';
import { authenticatorSecret } from '../auth/authenticator';
import { checkCaptcha } from '../auth/captcha';
import { emailField, findAccountByContact, readPhoneNumber } from '../auth/contact';
import { profileOf } from '../session';
import { defineAccountState } from '../state';
import { lockWithdrawals } from '../withdrawals/lock';
import { bindingCodePurpose, checkAndUseCodes, ownEmail, ownMobile } from './requiredCodes';

function checkContactIsFree(exchange: Exchange, contact: Contact) {
  if (findAccountByContact(exchange, contact)) throw refusals.contactTaken();
  if (exchange.accounts.wasDeleted(contact)) throw refusals.accountDeleted();
}

/** Sends a code to a new email address or phone number, to verify that it belongs to the user. */
export function sendBindingCode(call: SignedInCall, channel: 'email' | 'mobile') {
  const { exchange, body } = call;
  const email = channel === 'email' ? emailField(body) : null;
  const mobile = channel === 'mobile' ? readPhoneNumber(body, 'mobile') : null;
  checkContactIsFree(exchange, { email, mobile });
  exchange.codes.send(email ?? mobileText(mobile as Mobile), bindingCodePurpose(call));
  return true;
}

function setEmail(exchange: Exchange, account: Account, email: string) {
  account.email = email;
  Object.assign(profileOf(exchange, account), { email, userAccount: email });
  lockWithdrawals(exchange, account, 'email');
}

/**
 * Returns the handler of a request that sets or changes the email address of an account.
 * `codeFields` are the names of the fields for the codes sent to the new and to the old address.
 */
export const changeEmail = (codeFields: { readonly new: string; readonly old: string }) => {
  return (call: SignedInCall) => {
    const { exchange, account, body } = call;
    const email = emailField(body);
    checkContactIsFree(exchange, { email, mobile: null });
    const codes = [
      { to: email, purpose: bindingCodePurpose(call), field: codeFields.new },
      { to: ownEmail(call), purpose: '15', field: codeFields.old },
      { to: ownMobile(call), purpose: '15', field: 'smsValidCode' },
    ];
    checkAndUseCodes(call, codes, 'googleCode');
    setEmail(exchange, account, email);
    return true;
  };
};

/**
 * Time for which the verification of the old phone number is valid. The same as the lifetime of a
 * code.
 */
const OLD_NUMBER_VALID_MS = 5 * 60_000;
const oldNumberVerificationOf = defineAccountState('old number verification', () => ({
  code: '',
  until: 0,
}));

export function verifyOldNumber(call: SignedInCall) {
  const { exchange, account, body } = call;
  const verification = oldNumberVerificationOf(exchange, account);
  // If one of the later codes was mistyped, the app submits this code again.
  if (verification.until > exchange.now() && verification.code === body.smsAuthCode)
    return 'success';
  checkAndUseCodes(call, [{ to: ownMobile(call), purpose: '3', field: 'smsAuthCode' }]);
  const code = String(body.smsAuthCode);
  Object.assign(verification, { code, until: exchange.now() + OLD_NUMBER_VALID_MS });
  return 'success';
}

export function changeMobile(call: SignedInCall) {
  const { exchange, account, body } = call;
  const mobile = readPhoneNumber(body);
  checkContactIsFree(exchange, { email: null, mobile });
  const verification = oldNumberVerificationOf(exchange, account);
  if (account.mobile && verification.until <= exchange.now()) throw refusals.tookTooLong();
  checkCaptcha(call);
  const needsEmail = !account.mobile && !authenticatorSecret(exchange, account);
  const codes = [
    { to: mobileText(mobile), purpose: bindingCodePurpose(call), field: 'smsAuthCode' },
    { to: needsEmail ? ownEmail(call) : null, purpose: '15', field: 'emailValidCode' },
  ];
  checkAndUseCodes(call, codes, 'googleCode');
  verification.until = 0;
  account.mobile = mobile;
  Object.assign(profileOf(exchange, account), {
    mobileNumber: mobile.number,
    countryCode: mobile.countryCode,
    isOpenMobileCheck: 1,
  });
  lockWithdrawals(exchange, account, 'phone');
  return 'success';
}

export function disableMobileCheck(call: SignedInCall) {
  const { exchange, account } = call;
  if (!account.mobile) throw refusals.phoneNeeded();
  checkCaptcha(call);
  const codes = [{ to: ownMobile(call), purpose: '14', field: 'smsValidCode' }];
  checkAndUseCodes(call, codes, 'googleCode');
  profileOf(exchange, account).isOpenMobileCheck = 0;
  lockWithdrawals(exchange, account, 'phone');
  return 'success';
}

export function enableMobileCheck({ exchange, account }: SignedInCall) {
  if (!account.mobile) throw refusals.phoneNeeded();
  profileOf(exchange, account).isOpenMobileCheck = 1;
  return 'success';
}
