import { randomBytes } from 'node:crypto';
import { renderSVG } from 'uqr';
import { textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import {
  authenticatorSecret,
  bindAuthenticator,
  checkAuthenticatorCode,
  checkCodeForSecret,
  secretText,
} from '../auth/authenticator';
import { checkCaptcha } from '../auth/captcha';
import { checkPassword } from '../auth/password';
import { defineAccountState } from '../state';
import { lockWithdrawals } from '../withdrawals/lock';
import { checkAndUseCodes, ownMobile } from './requiredCodes';

/**
 * Authenticator keys that the exchange has generated for the account. Other keys are refused, as
 * somebody else may know them.
 */
const offeredKeysOf = defineAccountState('offered authenticator keys', () => new Set<string>());

export function createAuthenticatorKey({ exchange, account }: SignedInCall) {
  const googleKey = secretText(randomBytes(20));
  offeredKeysOf(exchange, account).add(googleKey);
  const googleUser = account.email || account.mobile?.number || account.uid;
  const url = `otpauth://totp/Tembix:${encodeURIComponent(googleUser)}?secret=${googleKey}&issuer=Tembix`;
  const googleImg = `data:image/svg+xml,${encodeURIComponent(renderSVG(url))}`;
  return { googleKey, googleImg, googleUser };
}

/** Returns the new authenticator key after checking a code that was generated with it. */
function readNewKey(
  { exchange, account, body }: SignedInCall,
  fields: { key: string; code: string },
) {
  const key = textField(body, fields.key);
  if (!offeredKeysOf(exchange, account).has(key)) throw refusals.tookTooLong();
  checkCodeForSecret(key, exchange.now(), body[fields.code]);
  return key;
}

function replaceAuthenticator({ exchange, account }: SignedInCall, key: string | null) {
  bindAuthenticator(exchange, account, key);
  offeredKeysOf(exchange, account).clear();
}

export function bindFirstAuthenticator(call: SignedInCall) {
  const { exchange, account, body } = call;
  if (authenticatorSecret(exchange, account)) throw refusals.linkedAlready();
  checkPassword(exchange, account, textField(body, 'loginPwd'));
  replaceAuthenticator(call, readNewKey(call, { key: 'googleKey', code: 'googleCode' }));
  // The new authenticator must not accept the same code again.
  const markCodeAsUsed = checkAuthenticatorCode(exchange, account, body.googleCode);
  markCodeAsUsed();
  return 'success';
}

function checkHasAuthenticator({ exchange, account }: SignedInCall) {
  if (!authenticatorSecret(exchange, account)) throw refusals.authenticatorNeeded();
}

export function changeAuthenticator(call: SignedInCall) {
  const { exchange, account, body } = call;
  checkHasAuthenticator(call);
  checkCaptcha(call);
  const key = readNewKey(call, { key: 'newGoogleKey', code: 'newGoogleCode' });
  checkAuthenticatorCode(exchange, account, body.googleCode);
  replaceAuthenticator(call, key);
  const markNewCodeAsUsed = checkAuthenticatorCode(exchange, account, body.newGoogleCode);
  markNewCodeAsUsed();
  lockWithdrawals(exchange, account, 'authenticator');
  return { googleKey: key, googleImg: '', googleUser: account.email };
}

export function removeAuthenticator(call: SignedInCall) {
  checkHasAuthenticator(call);
  checkCaptcha(call);
  const codes = [{ to: ownMobile(call), purpose: '26', field: 'smsValidCode' }];
  checkAndUseCodes(call, codes, 'googleCode');
  replaceAuthenticator(call, null);
  lockWithdrawals(call.exchange, call.account, 'authenticator');
  return 'success';
}
