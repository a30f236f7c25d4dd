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

const { underReview, refused, approved, underWay, done, failed, takenBack } = TOP_UP_STATE;

/** Filters number the states in another way: what each finds. */
export const TOP_UP_FILTERS = {
  '1': [underReview],
  '2': [refused, failed],
  '3': [approved, underWay],
  '4': [done],
  '5': [takenBack],
} as const satisfies Readonly<Record<string, readonly TopUpState[]>>;
