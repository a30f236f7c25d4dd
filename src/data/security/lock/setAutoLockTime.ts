import { appLockSettings } from './appLockSettings';
import { keepAtOnce } from './keepAtOnce';

export function setAutoLockTime(seconds: number) {
  appLockSettings.autoLockTime.set(seconds);
  void keepAtOnce();
}
