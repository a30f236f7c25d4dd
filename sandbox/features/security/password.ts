/*
 * Handles a password change for an account that has both an authenticator and a phone number.
 * Everything that can refuse the request runs before the first change, and withdrawals are locked
 * at the end.
 */
import { textField } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { authenticatorSecret } from '../auth/authenticator';
import { checkPassword, newPasswordField } from '../auth/password';
import { lockWithdrawals } from '../withdrawals/lock';
import { checkAndUseCodes, ownMobile } from './requiredCodes';

/** Changes the password and ends all other sessions of the account. */
export function changePassword(call: SignedInCall) {
  const { exchange, account, body, headers } = call;
  if (!authenticatorSecret(exchange, account)) throw refusals.authenticatorNeeded();
  if (!account.mobile) throw refusals.phoneNeeded();
  const password = newPasswordField(body, 'newLoginPword');
  // Comes before the codes are used up, so a mistyped current password doesn't cost the user a
  // code.
  checkPassword(exchange, account, textField(body, 'loginPword'));
  checkAndUseCodes(
    call,
    [{ to: ownMobile(call), purpose: '5', field: 'smsAuthCode' }],
    'googleCode',
  );
  exchange.accounts.setPassword(account.uid, password);
  exchange.accounts.endSessions(account.uid, String(headers['raduvaza-token']));
  lockWithdrawals(exchange, account, 'password');
  return null;
}
