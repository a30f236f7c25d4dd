import { flag, integer, text } from '@/lib/read';
import { secureStore } from '@/platform/secureStorage';
import { followOtherTabs, keyOfUser, kvStore, storedChoice, writeStored } from '@/platform/storage';
import { savedAccounts, sealedKey } from '@/session';

const USUAL_SECONDS = 300;

export const LOCK_KEYS = {
  isGesturePwdOpen: 'auth_is_gesture_pwd_open_key',
  gesturePwd: 'auth_gesture_pwd_key',
  isFaceIDOpen: 'auth_is_face_id_open_key',
  autoLockTime: 'auth_auto_lock_time_key',
} as const;

/** How the signed-in user has locked the app on this device. */
export const appLockSettings = {
  isGesturePwdOpen: storedChoice(LOCK_KEYS.isGesturePwdOpen, flag, false, { of: 'user' }),
  /** Not the pattern, but what it is checked against. */
  gesturePwd: storedChoice(LOCK_KEYS.gesturePwd, text, '', { of: 'user' }),
  isFaceIDOpen: storedChoice(LOCK_KEYS.isFaceIDOpen, flag, false, { of: 'user' }),
  /** Seconds without a touch; 0 locks whenever the app is left. */
  autoLockTime: storedChoice(LOCK_KEYS.autoLockTime, integer, USUAL_SECONDS, { of: 'user' }),
};

/** Earlier versions put the id of the user who is signed in right behind each key. */
export function takeOverEarlierSettings(uid: string) {
  const store = kvStore();
  for (const key of Object.values(LOCK_KEYS)) {
    const earlier = store.get(key + uid);
    if (earlier === null) continue;
    if (store.has(keyOfUser(key, uid)) || writeStored(key, earlier, 'user'))
      store.remove(key + uid);
  }
}

/** For the start: brings back what had not reached the disk when the app ended. */
export function takeUpKeptSettings() {
  for (const { uid } of savedAccounts()) {
    for (const key of Object.values(LOCK_KEYS)) {
      const kept = secureStore().get(sealedKey(uid, key));
      if (kept !== null) kvStore().set(keyOfUser(key, uid), kept);
    }
  }
}

/** A tab that was open before the app was locked must not be a way around the lock. */
export const followLockOfOtherTabs = () => followOtherTabs(Object.values(LOCK_KEYS));
