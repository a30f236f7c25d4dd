/** What the page of the result shows. */
export interface Redeemed {
  readonly status: 'success' | 'partialFailed' | 'failed';
  /** What is on its way to the spot account, or there already. */
  readonly arrived: readonly { readonly coin: string; readonly amount: string }[];
  /** What stays where it is: which, where there were several, and why. */
  readonly refused: readonly { readonly name: string; readonly reason: string }[];
  /** The positions were chosen from a list. */
  readonly isSeveral: boolean;
}

declare module '@/navigation/routes/PageRecords' {
  interface PageRecords {
    earnRedemption: Redeemed;
  }
}
