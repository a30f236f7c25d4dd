import { createStore, type StoreApi } from 'zustand/vanilla';
import { deepEquals } from '@/lib/deepEquals';
import { optional, record, text } from '@/lib/read';
import { readStoredJson, removeStored, writeStoredJson } from '@/platform/storage';

const STORED = 'key_pending_copy_trading_approve_popup';

/** The answer to an application to lead traders. It waits here until its applicant looks. */
export interface PendingApproval {
  readonly title: string;
  readonly uid: string;
  readonly body: string;
}

const readApproval = optional(record<PendingApproval>({ title: text, uid: text, body: text }));

let store: StoreApi<PendingApproval | null> | null = null;

/** Made when it is first asked for: by then the device's storage is open. */
export function pendingApproval(): StoreApi<PendingApproval | null> {
  store ??= createStore(() => readStoredJson(STORED, readApproval, null));
  return store;
}

/** Null once it has been shown. */
export function setPendingApproval(approval: PendingApproval | null) {
  if (deepEquals(approval, pendingApproval().getState())) return;
  if (approval) writeStoredJson(STORED, approval);
  else removeStored(STORED);
  pendingApproval().setState(approval, true);
}
