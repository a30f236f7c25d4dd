import { CircleCheck, CircleX, Clock, type LucideIcon } from 'lucide-react';
import { IDENTITY_STATUS, type IdentityRecord } from '@/data/identity';

interface StatusLook {
  readonly icon: LucideIcon;
  readonly colour: string;
  readonly text: string;
  readonly action: string;
  /** Whether the user still has to send their papers, or has to send them again. */
  readonly isOpen?: boolean;
}

const PASSED: StatusLook = {
  icon: CircleCheck,
  colour: 'text-(--price-green)',
  text: 'mine_kycPass',
  action: 'mine_kycAuthed',
};

const UNDER_REVIEW: StatusLook = {
  icon: Clock,
  colour: 'text-warning',
  text: 'mine_underReview',
  action: 'mine_kycInAuth',
};

const NOT_YET: StatusLook = {
  icon: CircleX,
  colour: 'text-(--price-red)',
  text: 'mine_kycNotPass',
  action: 'mine_kycGoAuthed',
  isOpen: true,
};

export function displayOfStatus({ status }: IdentityRecord): StatusLook {
  if (status === IDENTITY_STATUS.passed) return PASSED;
  return status === IDENTITY_STATUS.underReview ? UNDER_REVIEW : NOT_YET;
}
