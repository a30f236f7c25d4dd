/** How the review of a card holder stands, as the exchange names it. */
export const HOLDER_STATUS = {
  waiting: 'wait_audit',
  underReview: 'under_review',
  approved: 'pass_audit',
  rejected: 'reject',
} as const;

export type HolderStatus = (typeof HOLDER_STATUS)[keyof typeof HOLDER_STATUS];

export const isInReview = (status: HolderStatus | null | undefined): boolean =>
  status === HOLDER_STATUS.waiting || status === HOLDER_STATUS.underReview;

/** From the review on, nothing but the photos of a holder can change, unless they are rejected. */
export const isHolderLocked = (status: HolderStatus | null | undefined): boolean =>
  isInReview(status) || status === HOLDER_STATUS.approved;
