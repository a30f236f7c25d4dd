/** States of a card top-up, as numbered by the exchange. */
export const TOP_UP_STATE = {
  underReview: 1,
  refused: 2,
  approved: 3,
  inProgress: 4,
  done: 5,
  failed: 6,
  cancelled: 10,
} as const;

export type TopUpState = (typeof TOP_UP_STATE)[keyof typeof TOP_UP_STATE];

/** Types of the records of card top-ups, as numbered by the exchange. */
export const TOP_UP_TYPE = { topUp: 1, openingFee: 2 } as const;

const { underReview, refused, approved, inProgress, done, failed, cancelled } = TOP_UP_STATE;

/** Filters use other numbers than the records. */
export const TOP_UP_FILTER = {
  underReview: '1',
  failed: '2',
  inProgress: '3',
  done: '4',
  cancelled: '5',
} as const;

export type TopUpFilter = (typeof TOP_UP_FILTER)[keyof typeof TOP_UP_FILTER];

/** States that each filter includes. */
export const TOP_UP_FILTER_STATES: Readonly<Record<TopUpFilter, readonly TopUpState[]>> = {
  [TOP_UP_FILTER.underReview]: [underReview],
  [TOP_UP_FILTER.failed]: [refused, failed],
  [TOP_UP_FILTER.inProgress]: [approved, inProgress],
  [TOP_UP_FILTER.done]: [done],
  [TOP_UP_FILTER.cancelled]: [cancelled],
};
