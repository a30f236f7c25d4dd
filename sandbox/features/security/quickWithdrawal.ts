/*
 * Saves whether quick withdrawals are on and their limit per withdrawal, after a check of the
 * authenticator code. The settings change only once all checks have passed.
 */
import { badParameter, integerField, optionalText } from '../../http/readBody';
import { refusals } from '../../http/refusals';
import type { SignedInCall } from '../../http/route';
import { authenticatorSecret, checkAuthenticatorCode } from '../auth/authenticator';
import { QUICK_LIMITS, quickWithdrawalOf } from '../withdrawals/quickWithdrawal';

export function saveQuickWithdrawal({ exchange, account, body }: SignedInCall) {
  const switchValue = integerField(body, 'fastWithdrawSwitch');
  const settings = quickWithdrawalOf(exchange, account);
  // Without a limit in the request, the stored one stays, but it must pass the same check against
  // QUICK_LIMITS.
  const limit = optionalText(body, 'withdrawValuationPerTimeLimit') ?? settings.perWithdrawal;
  if (switchValue !== 0 && switchValue !== 1) throw badParameter('fastWithdrawSwitch');
  if (!QUICK_LIMITS.includes(limit)) throw badParameter('withdrawValuationPerTimeLimit');
  if (!authenticatorSecret(exchange, account)) throw refusals.authenticatorNeeded();
  // Comes after the parameter checks, so a malformed request doesn't use up the code.
  const markCodeAsUsed = checkAuthenticatorCode(exchange, account, body.googleCode);
  markCodeAsUsed();
  Object.assign(settings, { isOn: switchValue === 1, perWithdrawal: limit });
  return {
    newMobileVerify: 0,
    oldMobileVerify: 0,
    newEmailVerify: 0,
    oldEmailVerify: 0,
    googleVerifySuc: 1,
  };
}
