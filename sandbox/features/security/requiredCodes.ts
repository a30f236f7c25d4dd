import { textField } from '../../http/readBody';
import type { SignedInCall } from '../../http/route';
import { mobileText } from '../../PendingFlows';
import { authenticatorSecret, checkAuthenticatorCode } from '../auth/authenticator';

/**
 * Verification code that was sent to `to` for `purpose`. The request must contain it in `field`.
 */
export interface RequiredCode {
  /**
   * Email address or phone number. Null if the account has none: the code isn't required then.
   */
  readonly to: string | null;
  readonly purpose: string;
  readonly field: string;
}

export const ownEmail = ({ account }: SignedInCall) => account.email || null;
export const ownMobile = ({ account }: SignedInCall) =>
  account.mobile ? mobileText(account.mobile) : null;

/**
 * Purpose of codes for a new email address or phone number. Contains the uid, so that no other
 * account can use the code.
 */
export const bindingCodePurpose = ({ account }: SignedInCall) => `2 of ${account.uid}`;

/**
 * Checks all codes and uses them up together. If one is wrong, the others stay valid for the next
 * attempt.
 */
export function checkAndUseCodes(
  call: SignedInCall,
  requiredCodes: readonly RequiredCode[],
  authenticatorField?: string,
) {
  const { exchange, account, body } = call;
  const markCodeAsUsed =
    authenticatorField && authenticatorSecret(exchange, account)
      ? checkAuthenticatorCode(exchange, account, body[authenticatorField])
      : null;
  exchange.codes.consumeAll(
    requiredCodes.flatMap(({ to, purpose, field }) =>
      to === null ? [] : { to, purpose, code: textField(body, field) },
    ),
  );
  markCodeAsUsed?.();
}
