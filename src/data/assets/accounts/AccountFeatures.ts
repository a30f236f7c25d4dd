/** What isn't known is undefined: it isn't "no". */
export interface AccountFeatures {
  /** The user has a futures account, and with it one for copy trading. */
  readonly futures: boolean | undefined;
  /** Earn products are offered to the user. */
  readonly earn: boolean | undefined;
  /** The user has something to put into them. */
  readonly earnAccount: boolean | undefined;
  /** The risks of earn products have yet to be agreed to. */
  readonly needsEarnConsent: boolean;
}
