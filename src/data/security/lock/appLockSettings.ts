import { flag, integer, text } from '@/lib/read';
import { secureStore } from '@/platform/secureStorage';
import { followOtherTabs, keyOfUser, kvStore, storedChoice, writeStored } from '@/platform/storage';
import { currentSession, savedAccounts, sealedKey } from '@/session';

const USUAL_SECONDS = 300;

const KEYS = {
  isGesturePwdOpen: 'auth_is_gesture_pwd_open_key',
  gesturePwd: 'auth_gesture_pwd_key',
  isFaceIDOpen: 'auth_is_face_id_open_key',
  autoLockTime: 'auth_auto_lock_time_key',
} as const;

/** How the signed-in user has locked the app on this device. */
export const appLockSettings = {
  isGesturePwdOpen: storedChoice(KEYS.isGesturePwdOpen, flag, false, { of: 'user' }),
  /** Not the pattern, but what it is checked against. */
  gesturePwd: storedChoice(KEYS.gesturePwd, text, '', { of: 'user' }),
  isFaceIDOpen: storedChoice(KEYS.isFaceIDOpen, flag, false, { of: 'user' }),
  /** Seconds without a touch; 0 locks whenever the app is left. */
  autoLockTime: storedChoice(KEYS.autoLockTime, integer, USUAL_SECONDS, { of: 'user' }),
};

/** Whether another user of this phone has locked their account. */
export function hasLock(uid: string): boolean {
  const { gesturePwd, isGesturePwdOpen, isFaceIDOpen } = appLockSettings;
  return gesturePwd.getOf(uid) !== '' && (isGesturePwdOpen.getOf(uid) || isFaceIDOpen.getOf(uid));
}

/** Earlier versions put the id of the user who is signed in right behind each key. */
export function takeOverEarlierSettings(uid: string) {
  const store = kvStore();
  for (const key of Object.values(KEYS)) {
    const earlier = store.get(key + uid);
    if (earlier === null) continue;
    if (store.has(keyOfUser(key, uid)) || writeStored(key, earlier, 'user'))
      store.remove(key + uid);
  }
}

/**
 * Browsers take up to half a minute to put settings on the disk, the secure store none: who ends the
 * app to see the new lock at work would find it open.
 */
export async function keepAtOnce(): Promise<void> {
  const { uid } = currentSession();
  if (!uid || !savedAccounts().some((account) => account.uid === uid)) return;
  const keep = (key: string) =>
    secureStore().set(sealedKey(uid, key), kvStore().get(keyOfUser(key, uid)));
  await Promise.all(Object.values(KEYS).map(keep));
}

/** For the start: brings back what had not reached the disk when the app ended. */
export function takeUpKeptSettings() {
  for (const { uid } of savedAccounts()) {
    for (const key of Object.values(KEYS)) {
      const kept = secureStore().get(sealedKey(uid, key));
      if (kept !== null) kvStore().set(keyOfUser(key, uid), kept);
    }
  }
}

/** A tab that was open before the app was locked must not be a way around the lock. */
export const followLockOfOtherTabs = () => followOtherTabs(Object.values(KEYS));

export function setAutoLockTime(seconds: number) {
  appLockSettings.autoLockTime.set(seconds);
  void keepAtOnce();
}
