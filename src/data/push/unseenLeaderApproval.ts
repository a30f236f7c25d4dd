import { optional, record, text } from '@/lib/read';
import { storedSetting } from '@/platform/storage';

/** Message that a user was approved as a lead trader. Stored until that user has seen it. */
export interface LeaderApproval {
  readonly title: string;
  readonly uid: string;
  readonly body: string;
}

const readApproval = optional(record<LeaderApproval>({ title: text, uid: text, body: text }));

/** Null if there is no approval, or after it has been shown. */
export const unseenLeaderApproval = storedSetting(
  'key_pending_copy_trading_approve_popup',
  readApproval,
  null,
  { of: 'phone' },
);
