import { appLockSettings } from './appLockSettings';

/**
 * Returns whether this user has set up a lock on this device, even if another user is signed in.
 */
export function hasLock(uid: string): boolean {
  const { gesturePwd, isGesturePwdOpen, isFaceIDOpen } = appLockSettings;
  return gesturePwd.getOf(uid) !== '' && (isGesturePwdOpen.getOf(uid) || isFaceIDOpen.getOf(uid));
}
