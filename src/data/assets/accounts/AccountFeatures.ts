/** `undefined` means "not known yet", not "no". */
export interface AccountFeatures {
  /** Whether the user has a futures account, which includes an account for copy trading. */
  readonly futures: boolean | undefined;
  /** Whether earn products are offered to the user. */
  readonly earn: boolean | undefined;
  /** Whether the user has an earn account. */
  readonly earnAccount: boolean | undefined;
  /** Whether the user still has to agree to the risks of earn products. */
  readonly needsEarnConsent: boolean;
}
