import type { Account } from '../../accounts';
import type { Exchange } from '../../Exchange';
import { badParameter, textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import { type Call, deviceIdOf, post, type Route } from '../../http/route';
import { type Contact, mobileText } from '../../PendingFlows';
import { recordSignIn } from '../security/signIns';
import { defineAccountState } from '../state';
import {
  authenticatorSecret,
  checkAuthenticatorCode,
  currentAuthenticatorCode,
} from './authenticator';
import { checkCaptcha } from './captcha';
import { contactAddressOf, emailField, findAccountByContact, readPhoneNumber } from './contact';
import { checkPassword } from './password';

const devicesOf = defineAccountState('devices', () => new Set<string>());

/** Purposes of the verification codes for a sign-in. */
const SIGN_IN_BY_EMAIL = '4';
const SIGN_IN_BY_MOBILE = '25';

/**
 * Codes in responses for the second factor that a sign-in requires. `google` is the authenticator
 * app.
 */
const FACTOR_CODES = { google: '1', mobile: '2', email: '0' } as const;
type Factor = keyof typeof FACTOR_CODES;

/** The `mobileNumber` field may also contain an email address. */
const signInContact = ({ body }: Call): Contact =>
  String(body.mobileNumber).includes('@')
    ? { email: emailField(body, 'mobileNumber'), mobile: null }
    : { email: null, mobile: readPhoneNumber(body) };

function factorOf(exchange: Exchange, account: Account, contact: Contact): Factor {
  if (authenticatorSecret(exchange, account)) return 'google';
  return contact.mobile ? 'mobile' : 'email';
}

function beginSignIn(call: Call) {
  checkCaptcha(call);
  const { exchange, body } = call;
  const contact = signInContact(call);
  const account = findAccountByContact(exchange, contact);
  if (!account) {
    throw refusals.wrongAccount();
  }
  checkPassword(exchange, account, textField(body, 'loginPword'));
  const factor = factorOf(exchange, account, contact);
  if (factor === 'google') printAuthenticatorCode(exchange, account);
  const token = exchange.flows.begin({
    kind: 'signIn',
    uid: account.uid,
    contact,
    details: factor,
  });
  return { type: FACTOR_CODES[factor], token };
}

function printAuthenticatorCode(exchange: Exchange, account: Account) {
  exchange.print(
    `Authenticator code for ${account.email}: ${currentAuthenticatorCode(exchange, account)}`,
  );
}

/** Checks the code that was sent for a sign-in, and marks it as used. */
export function redeemSignInCode({ codes }: Exchange, { email, mobile }: Contact, code: string) {
  if (email) codes.use(email, SIGN_IN_BY_EMAIL, code);
  else if (mobile) codes.use(mobileText(mobile), SIGN_IN_BY_MOBILE, code);
}

function confirmSignIn({ exchange, body, headers }: Call) {
  const token = textField(body, 'token');
  const { uid, contact, details } = exchange.flows.findOrThrow(token, 'signIn');
  const account = exchange.accounts.find(uid ?? '');
  if (!account || textField(body, 'type') !== details) throw badParameter('type');
  const code = textField(body, 'authCode');
  if (details === 'google') {
    const markCodeAsUsed = checkAuthenticatorCode(exchange, account, code);
    markCodeAsUsed();
  } else redeemSignInCode(exchange, contact, code);
  exchange.flows.end(token);
  notifyOfNewDevice(exchange, account, headers);
  recordSignIn(exchange, account, headers);
  // The token of the sign-in request becomes the session token.
  exchange.accounts.signIn(account.uid, token);
  return null;
}

/** Notifies the user of a sign-in on a new device. */
function notifyOfNewDevice(exchange: Exchange, account: Account, headers: Call['headers']) {
  const device = deviceIdOf(headers);
  const knownDevices = devicesOf(exchange, account);
  if (knownDevices.has(device)) return;
  knownDevices.add(device);
  const contact = { email: account.email || null, mobile: account.mobile ?? null };
  exchange.print(`To ${contactAddressOf(contact)}: your account was signed in to on a new device`);
}

export const signInRoutes: readonly Route[] = [
  post('/spot/api/geetest/v4/user/login_in', beginSignIn),
  post('/spot/api/auth/v2/user/confirm_login', confirmSignIn),
  post('/spot/api/limit_ip_login', () => ({ default_country_code: '+86' })),
  post('/spot/api/user/checkEmailIsExist', ({ exchange, body }) => ({
    hasReg: exchange.accounts.findByEmail(emailField(body)) !== null,
  })),
  post('/spot/api/user/checkMobileIsExist', ({ exchange, body }) => ({
    hasReg: exchange.accounts.findByMobile(readPhoneNumber(body, 'mobile')) !== null,
  })),
];
