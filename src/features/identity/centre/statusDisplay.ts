import { CircleCheck, CircleX, Clock, type LucideIcon } from 'lucide-react';
import { IDENTITY_STATUS, type IdentityRecord } from '@/data/identity';

interface StatusDisplay {
  readonly icon: LucideIcon;
  readonly colour: string;
  readonly text: string;
  readonly buttonText: string;
  /** Whether the user has to submit documents, possibly for the second time. */
  readonly needsDocuments?: boolean;
}

const PASSED: StatusDisplay = {
  icon: CircleCheck,
  colour: 'text-(--price-green)',
  text: 'mine_kycPass',
  buttonText: 'mine_kycAuthed',
};

const UNDER_REVIEW: StatusDisplay = {
  icon: Clock,
  colour: 'text-warning',
  text: 'mine_underReview',
  buttonText: 'mine_kycInAuth',
};

const NOT_PASSED: StatusDisplay = {
  icon: CircleX,
  colour: 'text-(--price-red)',
  text: 'mine_kycNotPass',
  buttonText: 'mine_kycGoAuthed',
  needsDocuments: true,
};

export function displayOfStatus({ status }: IdentityRecord): StatusDisplay {
  if (status === IDENTITY_STATUS.passed) return PASSED;
  return status === IDENTITY_STATUS.underReview ? UNDER_REVIEW : NOT_PASSED;
}
