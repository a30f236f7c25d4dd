import { appLockSettings } from './appLockSettings';

/** Whether another user of this phone has locked their account. */
export function hasLock(uid: string): boolean {
  const { gesturePwd, isGesturePwdOpen, isFaceIDOpen } = appLockSettings;
  return gesturePwd.getOf(uid) !== '' && (isGesturePwdOpen.getOf(uid) || isFaceIDOpen.getOf(uid));
}
