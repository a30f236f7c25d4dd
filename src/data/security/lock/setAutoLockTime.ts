import { appLockSettings } from './appLockSettings';
import { backUpLockSettings } from './backUpLockSettings';

export function setAutoLockTime(seconds: number) {
  appLockSettings.autoLockTime.set(seconds);
  void backUpLockSettings();
}
