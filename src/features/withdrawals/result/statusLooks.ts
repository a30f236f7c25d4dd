/*
 * Decides how a withdrawal's status looks and whether further progress is to be expected.
 */
import { Ban, CircleCheck, CircleHelp, CircleX, Clock, type LucideIcon, Send } from 'lucide-react';
import { WITHDRAWAL_STATUS, type WithdrawalStatus } from '@/lib/withdrawals';

interface StatusLook {
  /** Text key. Null for an unknown status. */
  readonly text: string | null;
  readonly icon: LucideIcon;
  /**
   * A text colour class, not a colour value.
   */
  readonly colour: string;
}

const { pending, approved, refused, paying, failed, completed, cancelled } = WITHDRAWAL_STATUS;

/**
 * Keyed by the status constants, with no gaps allowed by the type. Pending and approved share the
 * clock and differ only in text and colour.
 */
const LOOKS: Readonly<Record<WithdrawalStatus, StatusLook>> = {
  [pending]: { text: 'assets_dwStatusPending', icon: Clock, colour: 'text-warning' },
  [approved]: { text: 'assets_dwStatusApproved', icon: Clock, colour: 'text-accent' },
  [refused]: { text: 'assets_dwStatusReject', icon: CircleX, colour: 'text-danger' },
  [paying]: { text: 'assets_dwStatusPaying', icon: Send, colour: 'text-accent' },
  [failed]: { text: 'assets_dwStatusPaidFailed', icon: CircleX, colour: 'text-danger' },
  [completed]: { text: 'assets_dwWithdrawSuccess', icon: CircleCheck, colour: 'text-success' },
  [cancelled]: { text: 'assets_transactionWithdrawCanceled', icon: Ban, colour: 'text-tertiary' },
};

const UNKNOWN: StatusLook = { text: null, icon: CircleHelp, colour: 'text-tertiary' };

/**
 * Accepts any number, so a status that isn't in the table gives the neutral `UNKNOWN` look instead
 * of undefined.
 */
export const statusLook = (status: number | null): StatusLook =>
  LOOKS[status as WithdrawalStatus] ?? UNKNOWN;

/**
 * Null is included for a withdrawal whose status isn't known yet. Refused, failed, completed and
 * cancelled are final.
 */
const UNDER_WAY: readonly (number | null)[] = [null, pending, approved, paying];

export const isUnfinishedStatus = (status: number | null): boolean => UNDER_WAY.includes(status);
