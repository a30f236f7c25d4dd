import { optional, record, text } from '@/lib/read';
import { storedSetting } from '@/platform/storage';

/** Result of an application to become a lead trader. Stored until the applicant has seen it. */
export interface PendingApproval {
  readonly title: string;
  readonly uid: string;
  readonly body: string;
}

const readApproval = optional(record<PendingApproval>({ title: text, uid: text, body: text }));

/** Null after the result has been shown. */
export const unseenLeaderApproval = storedSetting(
  'key_pending_copy_trading_approve_popup',
  readApproval,
  null,
  { of: 'phone' },
);
