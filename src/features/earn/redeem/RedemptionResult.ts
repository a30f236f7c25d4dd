/** Result of a redemption, for its result page. */
export interface RedemptionResult {
  readonly status: 'success' | 'partialFailed' | 'failed';
  /** Redeemed amounts. Some may still be pending before they reach the spot account. */
  readonly arrived: readonly { readonly coin: string; readonly amount: string }[];
  /** Positions that the exchange refused to redeem, and why. */
  readonly refused: readonly { readonly name: string; readonly reason: string }[];
  /** Whether the redemption was started from the list of positions, not from a single position. */
  readonly isSeveral: boolean;
}

declare module '@/navigation/routes/PassedObjects' {
  interface PassedObjects {
    earnRedemption: RedemptionResult;
  }
}
