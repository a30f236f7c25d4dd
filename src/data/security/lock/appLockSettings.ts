import { flag, integer, text } from '@/lib/read';
import { secureStore } from '@/platform/secureStorage';
import {
  keyOfUser,
  kvStore,
  storedSetting,
  syncEntriesAcrossTabs,
  writeStored,
} from '@/platform/storage';
import { savedAccounts, secureEntryKey } from '@/session';

const DEFAULT_SECONDS = 300;

export const LOCK_KEYS = {
  isGesturePwdOpen: 'auth_is_gesture_pwd_open_key',
  gesturePwd: 'auth_gesture_pwd_key',
  isFaceIDOpen: 'auth_is_face_id_open_key',
  autoLockTime: 'auth_auto_lock_time_key',
} as const;

/** Lock settings of the signed-in user on this device. */
export const appLockSettings = {
  isGesturePwdOpen: storedSetting(LOCK_KEYS.isGesturePwdOpen, flag, false, { of: 'user' }),
  /** Verifier of the pattern, not the pattern itself. */
  gesturePwd: storedSetting(LOCK_KEYS.gesturePwd, text, '', { of: 'user' }),
  isFaceIDOpen: storedSetting(LOCK_KEYS.isFaceIDOpen, flag, false, { of: 'user' }),
  /**
   * Seconds without a touch until the app locks. 0 locks it whenever it goes to the background, a
   * negative number never.
   */
  autoLockTime: storedSetting(LOCK_KEYS.autoLockTime, integer, DEFAULT_SECONDS, { of: 'user' }),
};

/** Moves the settings of earlier versions, which appended the user's ID to each key. */
export function migrateLockSettings(uid: string) {
  const store = kvStore();
  for (const key of Object.values(LOCK_KEYS)) {
    const oldValue = store.get(key + uid);
    if (oldValue === null) continue;
    if (store.has(keyOfUser(key, uid)) || writeStored(key, oldValue, 'user'))
      store.remove(key + uid);
  }
}

/**
 * Called at start. Restores settings that the browser hadn't written to disk when the app ended;
 * see `backUpLockSettings`.
 */
export function restoreLockSettings() {
  for (const { uid } of savedAccounts()) {
    for (const key of Object.values(LOCK_KEYS)) {
      const backup = secureStore().get(secureEntryKey(uid, key));
      if (backup !== null) kvStore().set(keyOfUser(key, uid), backup);
    }
  }
}

/**
 * Applies a new lock to all open tabs. Otherwise a tab that was already open would stay unlocked.
 */
export const followLockOfOtherTabs = () => syncEntriesAcrossTabs(Object.values(LOCK_KEYS));
