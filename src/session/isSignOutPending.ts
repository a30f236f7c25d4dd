import { secureStore } from '@/platform/secureStorage';
import { secureEntryKey } from './secureEntryKey';

/**
 * Returns the key that marks an account as being signed out or deleted until the exchange has
 * confirmed it. The value is the time in milliseconds. The mark survives a restart: as soon as the
 * exchange rejects the session of a marked account, the app deletes the data of all marked
 * accounts.
 */
export const signOutPendingKey = (uid: string) => secureEntryKey(uid, 'leaving');

export const isSignOutPending = ({ uid }: { readonly uid: string }) =>
  secureStore().get(signOutPendingKey(uid)) !== null;
