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
 * Asks the user to prove who they are, and calls `send` with the proof: again after a mistyped code.
 * Ends when `send` is done with it, or the user gives up. The makers of proofs stand in views/security.
 */
export type Proof = (send: (fields: ProofFields) => Promise<Verdict>) => Promise<unknown>;
