import type { Account } from '../../accounts';
import { textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import { type Call, post, type Route } from '../../http/route';
import { mobileText, type PendingFlow } from '../../PendingFlows';
import { lockWithdrawals } from '../withdrawals/lock';
import { authenticatorSecret, checkAuthenticatorCode } from './authenticator';
import { checkCaptcha } from './captcha';
import { findAccountByContact, readEmailOrPhone } from './contact';
import { newPasswordField, resetWrongPasswords } from './password';

/** Purposes of the verification codes for a password reset. */
const RESET_BY_EMAIL = '3';
const RESET_BY_MOBILE = '24';

/** Whether the code sent to the contact, and that of the authenticator, have been accepted. */
interface Progress {
  contact: boolean;
  authenticator: boolean;
}

function begin(call: Call) {
  checkCaptcha(call);
  const { exchange, body } = call;
  const contact = readEmailOrPhone(body);
  const account = findAccountByContact(exchange, contact);
  if (!account) {
    throw refusals.notRegistered();
  }
  const needsAuthenticator = authenticatorSecret(exchange, account) !== null;
  const details: Progress = { contact: false, authenticator: !needsAuthenticator };
  return {
    isGoogleAuth: needsAuthenticator ? '1' : '0',
    token: exchange.flows.begin({ kind: 'passwordReset', uid: account.uid, contact, details }),
  };
}

interface Reset {
  flow: PendingFlow;
  progress: Progress;
  account: Account;
}

function findReset({ exchange, body }: Call): Reset {
  const flow = exchange.flows.findOrThrow(textField(body, 'token'), 'passwordReset');
  const account = exchange.accounts.find(flow.uid ?? '');
  if (!account) throw refusals.notRegistered();
  return { flow, progress: flow.details as Progress, account };
}

function confirmContact(call: Call) {
  const { flow, progress } = findReset(call);
  // After a wrong authenticator code, the app sends the email code again, although it is already
  // used.
  if (progress.contact) return true;
  const { codes } = call.exchange;
  const { email, mobile } = flow.contact;
  if (email) codes.use(email, RESET_BY_EMAIL, textField(call.body, 'emailCode'));
  else if (mobile) codes.use(mobileText(mobile), RESET_BY_MOBILE, textField(call.body, 'smsCode'));
  progress.contact = true;
  return true;
}

function confirmAuthenticator(call: Call) {
  const { progress, account } = findReset(call);
  if (progress.authenticator) return true;
  const markCodeAsUsed = checkAuthenticatorCode(call.exchange, account, call.body.googleCode);
  markCodeAsUsed();
  progress.authenticator = true;
  return true;
}

function setPassword(call: Call) {
  const { progress, account } = findReset(call);
  if (!progress.contact || !progress.authenticator) {
    throw refusals.tookTooLong();
  }
  const { accounts, flows } = call.exchange;
  accounts.setPassword(account.uid, newPasswordField(call.body, 'loginPword'));
  accounts.endSessions(account.uid);
  resetWrongPasswords(call.exchange, account);
  lockWithdrawals(call.exchange, account, 'password');
  flows.end(textField(call.body, 'token'));
  return true;
}

export const passwordResetRoutes: readonly Route[] = [
  post('/spot/api/geetest/v4/user/reset_password_step_one', begin),
  post('/spot/api/v4/user/reset_password_step_two_a', confirmContact),
  post('/spot/api/v4/user/reset_password_step_two_b', confirmAuthenticator),
  post('/spot/api/user/reset_password_step_three', setPassword),
];
