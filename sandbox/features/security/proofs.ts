import { textField } from '../../http/readBody';
import type { SignedInCall } from '../../http/route';
import { mobileText } from '../../PendingFlows';
import { authenticatorSecret, checkAuthenticator } from '../auth/authenticator';

/** A code that was sent: where to, what for, and the field that brings it back. */
export interface WantedCode {
  /** Null asks for nothing: the account has no such address. */
  readonly to: string | null;
  readonly purpose: string;
  readonly field: string;
}

export const ownEmail = ({ account }: SignedInCall) => account.email || null;
export const ownMobile = ({ account }: SignedInCall) =>
  account.mobile ? mobileText(account.mobile) : null;

/** What is sent to an address that isn't the account's yet serves this account only. */
export const bindingPurpose = ({ account }: SignedInCall) => `2 of ${account.uid}`;

/** All or none: when one is wrong, the others stay good for the next attempt. */
export function takeCodes(call: SignedInCall, wanted: readonly WantedCode[], google?: string) {
  const { exchange, account, body } = call;
  const spendGoogleCode =
    google && authenticatorSecret(exchange, account)
      ? checkAuthenticator(exchange, account, body[google])
      : null;
  exchange.codes.takeAll(
    wanted.flatMap(({ to, purpose, field }) =>
      to === null ? [] : { to, purpose, code: textField(body, field) },
    ),
  );
  spendGoogleCode?.();
}
