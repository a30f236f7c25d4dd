/** What has become of money on its way onto a card, as the exchange numbers it. */
export const TOP_UP_STATE = {
  underReview: 1,
  refused: 2,
  approved: 3,
  underWay: 4,
  done: 5,
  failed: 6,
  takenBack: 10,
} as const;

export type TopUpState = (typeof TOP_UP_STATE)[keyof typeof TOP_UP_STATE];
