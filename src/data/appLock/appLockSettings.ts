import { readIntSetting, readStored, readStoredFlag } from '@/platform/storage';

const USUAL_SECONDS = 300;

/** How the signed-in user has locked the app on this device. The pages that change it write the same entries. */
export const appLockSettings = () => ({
  isGesturePwdOpen: readStoredFlag('auth_is_gesture_pwd_open_key'),
  /** Not the pattern, but what it is checked against. */
  gesturePwd: readStored('auth_gesture_pwd_key') ?? '',
  isFaceIDOpen: readStoredFlag('auth_is_face_id_open_key'),
  /** Seconds without a touch; 0 locks whenever the app is left. */
  autoLockTime: readIntSetting('auth_auto_lock_time_key', USUAL_SECONDS),
});
