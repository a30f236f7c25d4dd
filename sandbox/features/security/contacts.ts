import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { type Contact, type Mobile, mobileText } from '../../PendingFlows';
import { authenticatorSecret } from '../auth/authenticator';
import { checkCaptcha } from '../auth/captcha';
import { accountAt, emailField, mobileFields } from '../auth/contact';
import { profileOf } from '../session';
import { accountState } from '../state';
import { pauseWithdrawals } from '../withdrawals/pause';
import { bindingPurpose, ownEmail, ownMobile, takeCodes } from './proofs';

function checkIsFree(exchange: Exchange, contact: Contact) {
  if (accountAt(exchange, contact)) throw refusals.contactTaken();
  if (exchange.accounts.wasDeleted(contact)) throw refusals.accountDeleted();
}

/** Sends to an address or number that the account doesn't have yet: who reads it may bind it. */
export function sendBindingCode(call: SignedInCall, channel: 'email' | 'mobile') {
  const { exchange, body } = call;
  const email = channel === 'email' ? emailField(body) : null;
  const mobile = channel === 'mobile' ? mobileFields(body, 'mobile') : null;
  checkIsFree(exchange, { email, mobile });
  exchange.codes.send(email ?? mobileText(mobile as Mobile), bindingPurpose(call));
  return true;
}

function setEmail(exchange: Exchange, account: Account, email: string) {
  account.email = email;
  Object.assign(profileOf(exchange, account), { email, userAccount: email });
  pauseWithdrawals(exchange, account, 'email');
}

/** The first address, or a new one: the two requests only name their codes differently. */
export const changeEmail = (names: { readonly new: string; readonly old: string }) => {
  return (call: SignedInCall) => {
    const { exchange, account, body } = call;
    const email = emailField(body);
    checkIsFree(exchange, { email, mobile: null });
    const codes = [
      { to: email, purpose: bindingPurpose(call), field: names.new },
      { to: ownEmail(call), purpose: '15', field: names.old },
      { to: ownMobile(call), purpose: '15', field: 'smsValidCode' },
    ];
    takeCodes(call, codes, 'googleCode');
    setEmail(exchange, account, email);
    return true;
  };
};

/** A right code from the old number is remembered as long as codes last. */
const REMEMBERED_MS = 5 * 60_000;
const oldNumberOf = accountState('proven old number', () => ({ code: '', until: 0 }));

export function proveOldNumber(call: SignedInCall) {
  const { exchange, account, body } = call;
  const proven = oldNumberOf(exchange, account);
  // Who mistyped a later code comes with this one again.
  if (proven.until > exchange.now() && proven.code === body.smsAuthCode) return 'success';
  takeCodes(call, [{ to: ownMobile(call), purpose: '3', field: 'smsAuthCode' }]);
  const code = String(body.smsAuthCode);
  Object.assign(proven, { code, until: exchange.now() + REMEMBERED_MS });
  return 'success';
}

export function changeMobile(call: SignedInCall) {
  const { exchange, account, body } = call;
  const mobile = mobileFields(body);
  checkIsFree(exchange, { email: null, mobile });
  const proven = oldNumberOf(exchange, account);
  if (account.mobile && proven.until <= exchange.now()) throw refusals.tookTooLong();
  checkCaptcha(call);
  const needsEmail = !account.mobile && !authenticatorSecret(exchange, account);
  const codes = [
    { to: mobileText(mobile), purpose: bindingPurpose(call), field: 'smsAuthCode' },
    { to: needsEmail ? ownEmail(call) : null, purpose: '15', field: 'emailValidCode' },
  ];
  takeCodes(call, codes, 'googleCode');
  proven.until = 0;
  account.mobile = mobile;
  Object.assign(profileOf(exchange, account), {
    mobileNumber: mobile.number,
    countryCode: mobile.countryCode,
    isOpenMobileCheck: 1,
  });
  pauseWithdrawals(exchange, account, 'phone');
  return 'success';
}

export function closeMobileCheck(call: SignedInCall) {
  const { exchange, account } = call;
  if (!account.mobile) throw refusals.phoneNeeded();
  checkCaptcha(call);
  const codes = [{ to: ownMobile(call), purpose: '14', field: 'smsValidCode' }];
  takeCodes(call, codes, 'googleCode');
  profileOf(exchange, account).isOpenMobileCheck = 0;
  pauseWithdrawals(exchange, account, 'phone');
  return 'success';
}

export function openMobileCheck({ exchange, account }: SignedInCall) {
  if (!account.mobile) throw refusals.phoneNeeded();
  profileOf(exchange, account).isOpenMobileCheck = 1;
  return 'success';
}
