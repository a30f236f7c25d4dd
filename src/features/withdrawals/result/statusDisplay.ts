/*
 * Maps a withdrawal's status to its text, icon and colour, and tells whether the withdrawal is
 * still in progress.
 */
import { Ban, CircleCheck, CircleHelp, CircleX, Clock, type LucideIcon, Send } from 'lucide-react';
import { WITHDRAWAL_STATUS, type WithdrawalStatus } from '@/lib/withdrawals';

interface StatusDisplay {
  /** Text key. Null for an unknown status. */
  readonly text: string | null;
  readonly icon: LucideIcon;
  readonly colour: string;
}

const { pending, approved, refused, paying, failed, completed, cancelled } = WITHDRAWAL_STATUS;

/**
 * The `Record` type requires an entry for each status, so a new one doesn't compile until it has a
 * display here.
 */
const STATUS_DISPLAYS: Readonly<Record<WithdrawalStatus, StatusDisplay>> = {
  [pending]: { text: 'assets_dwStatusPending', icon: Clock, colour: 'text-warning' },
  [approved]: { text: 'assets_dwStatusApproved', icon: Clock, colour: 'text-accent' },
  [refused]: { text: 'assets_dwStatusReject', icon: CircleX, colour: 'text-danger' },
  [paying]: { text: 'assets_dwStatusPaying', icon: Send, colour: 'text-accent' },
  [failed]: { text: 'assets_dwStatusPaidFailed', icon: CircleX, colour: 'text-danger' },
  [completed]: { text: 'assets_dwWithdrawSuccess', icon: CircleCheck, colour: 'text-success' },
  [cancelled]: { text: 'assets_transactionWithdrawCanceled', icon: Ban, colour: 'text-tertiary' },
};

const UNKNOWN: StatusDisplay = { text: null, icon: CircleHelp, colour: 'text-tertiary' };

/**
 * The cast only satisfies the compiler. Null or an unlisted number finds no entry and gets
 * `UNKNOWN`.
 */
export const getStatusDisplay = (status: number | null): StatusDisplay =>
  STATUS_DISPLAYS[status as WithdrawalStatus] ?? UNKNOWN;

/**
 * Null counts as unfinished, as no status has arrived yet. An unlisted number doesn't, although
 * both look the same on screen.
 */
const UNFINISHED: readonly (number | null)[] = [null, pending, approved, paying];

export const isUnfinishedStatus = (status: number | null): boolean => UNFINISHED.includes(status);
