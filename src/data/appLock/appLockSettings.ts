import { flag, integer, text } from '@/lib/read';
import { storedChoice } from '@/platform/storage';

const USUAL_SECONDS = 300;

/** How the signed-in user has locked the app on this device. */
export const appLockSettings = {
  isGesturePwdOpen: storedChoice('auth_is_gesture_pwd_open_key', flag, false),
  /** Not the pattern, but what it is checked against. */
  gesturePwd: storedChoice('auth_gesture_pwd_key', text, ''),
  isFaceIDOpen: storedChoice('auth_is_face_id_open_key', flag, false),
  /** Seconds without a touch; 0 locks whenever the app is left. */
  autoLockTime: storedChoice('auth_auto_lock_time_key', integer, USUAL_SECONDS),
};
