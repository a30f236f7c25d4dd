/** Review status of a card holder, as named by the exchange. */
export const HOLDER_STATUS = {
  waiting: 'wait_audit',
  underReview: 'under_review',
  approved: 'pass_audit',
  rejected: 'reject',
} as const;

export type HolderStatus = (typeof HOLDER_STATUS)[keyof typeof HOLDER_STATUS];

export const isInReview = (status: HolderStatus | null | undefined): boolean =>
  status === HOLDER_STATUS.waiting || status === HOLDER_STATUS.underReview;

/**
 * Returns whether the holder's data can no longer be changed, except for the photos. It is locked
 * as soon as the review begins, unless the holder is rejected.
 */
export const isHolderLocked = (status: HolderStatus | null | undefined): boolean =>
  isInReview(status) || status === HOLDER_STATUS.approved;
