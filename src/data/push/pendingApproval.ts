import { optional, record, text } from '@/lib/read';
import { storedChoice } from '@/platform/storage';

/** The answer to an application to lead traders. It waits here until its applicant looks. */
export interface PendingApproval {
  readonly title: string;
  readonly uid: string;
  readonly body: string;
}

const readApproval = optional(record<PendingApproval>({ title: text, uid: text, body: text }));

/** Null once it has been shown. */
export const pendingApproval = storedChoice(
  'key_pending_copy_trading_approve_popup',
  readApproval,
  null,
  { of: 'phone' },
);
