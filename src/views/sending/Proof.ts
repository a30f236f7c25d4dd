import type { Action } from '@/data/sending';

/** What goes into the body of a request besides: codes, or the token of a passkey. */
export type ProofFields = Readonly<Record<string, unknown>>;

/**
 * What a page or sheet that asks for codes does next: it is done, whatever came of the request, or it
 * says what is wrong and lets the user try again.
 */
export type Verdict<T = unknown> =
  /** `spent`: the exchange has taken the codes, and sends new ones at once. */
  | { readonly isDone: true; readonly data: T; readonly spent: boolean }
  | { readonly isDone: false; readonly message: string };

/**
 * Sends the request with the proof, unless the user has left by then what he gave it in. A sheet that
 * `canAskAgain`, and is still open when the answer comes, hears of a wrong code, to have it corrected;
 * otherwise the user is told elsewhere.
 */
export type SendProven = (fields: ProofFields, canAskAgain?: boolean) => Promise<Verdict>;

/**
 * Asks the user to prove who they are, and calls `send` with the proof: again after a mistyped code.
 * Ends when `send` is done with it, or the user gives up. The makers of proofs stand in views/security.
 */
export type Proof = (send: SendProven) => Promise<unknown>;

export interface ProvenAction<T> extends Action<T> {
  /** For what needs one: `proof: proveFor('withdrawOnChain')`. */
  readonly proof?: Proof | undefined;
}
