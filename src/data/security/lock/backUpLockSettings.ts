import { secureStore } from '@/platform/secureStorage';
import { keyOfUser, kvStore } from '@/platform/storage';
import { currentSession, savedAccounts, secureEntryKey } from '@/session';
import { LOCK_KEYS } from './appLockSettings';

/**
 * Copies the lock settings to the secure store, which writes to disk immediately. Browsers can take
 * half a minute: a user who closes the app to test a new lock would find it unlocked.
 */
export async function backUpLockSettings(): Promise<void> {
  const { uid } = currentSession();
  if (!uid || !savedAccounts().some((account) => account.uid === uid)) return;
  const backUp = (key: string) =>
    secureStore().set(secureEntryKey(uid, key), kvStore().get(keyOfUser(key, uid)));
  await Promise.all(Object.values(LOCK_KEYS).map(backUp));
}
