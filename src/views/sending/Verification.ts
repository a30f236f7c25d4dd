import type { Action } from '@/data/sending';

/** Fields in the body of a request that verify the user: codes, or the token of a passkey. */
export type VerificationBody = Readonly<Record<string, unknown>>;

/**
 * Next step for a page or sheet that has asked for codes. Either it is done, whatever the outcome
 * of the request, or it shows `message` and lets the user try again.
 */
export type VerificationResult<T = unknown> =
  /** If `areCodesUsed`, the exchange has used the codes: new ones can be requested immediately. */
  | { readonly isDone: true; readonly data: T; readonly areCodesUsed: boolean }
  | { readonly isDone: false; readonly message: string };

/**
 * Sends the request with the verification, unless the user has closed the page or sheet where they
 * entered it. If a code is wrong and the sheet `canAskAgain`, the result contains the message, and
 * the user can correct the code there. If the sheet is closed by then, the message is shown
 * elsewhere.
 */
export type SendVerified = (
  fields: VerificationBody,
  canAskAgain?: boolean,
) => Promise<VerificationResult>;

/**
 * Asks the user for verification and passes it to `send`, again if a code was wrong. Resolves when
 * `send` reports `isDone`, or when the user gives up. See `views/security` for functions that
 * create a `Verification`.
 */
export type Verification = (send: SendVerified) => Promise<unknown>;

export interface VerifiableAction<T> extends Action<T> {
  /**
   * Verification that the exchange requires for this action, such as
   * `verifyForAction('withdrawOnChain')`.
   */
  readonly verification?: Verification | undefined;
}
