export const WITHDRAWAL_STATUS = {
  pending: 0,
  approved: 1,
  refused: 2,
  paying: 3,
  failed: 4,
  completed: 5,
  cancelled: 6,
} as const;

export type WithdrawalStatus = (typeof WITHDRAWAL_STATUS)[keyof typeof WITHDRAWAL_STATUS];

export const canBeCancelled = (status: number | null): boolean =>
  status === WITHDRAWAL_STATUS.pending;

const REFUNDED: readonly number[] = [
  WITHDRAWAL_STATUS.refused,
  WITHDRAWAL_STATUS.failed,
  WITHDRAWAL_STATUS.cancelled,
];

/**
 * Returns whether the amount and the fee are back in the account. Such withdrawals no longer count
 * towards the allowance.
 */
export const isRefunded = (status: number): boolean => REFUNDED.includes(status);
