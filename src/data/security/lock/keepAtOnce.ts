import { secureStore } from '@/platform/secureStorage';
import { keyOfUser, kvStore } from '@/platform/storage';
import { currentSession, savedAccounts, sealedKey } from '@/session';
import { LOCK_KEYS } from './appLockSettings';

/**
 * Browsers take up to half a minute to put settings on the disk, the secure store none: who ends the
 * app to see the new lock at work would find it open.
 */
export async function keepAtOnce(): Promise<void> {
  const { uid } = currentSession();
  if (!uid || !savedAccounts().some((account) => account.uid === uid)) return;
  const keep = (key: string) =>
    secureStore().set(sealedKey(uid, key), kvStore().get(keyOfUser(key, uid)));
  await Promise.all(Object.values(LOCK_KEYS).map(keep));
}
