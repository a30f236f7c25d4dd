export { noteActivity, startAppLock } from './appLock';
export {
  appLockSettings,
  fitsPattern,
  hasLock,
  type Pattern,
  removePattern,
  setAutoLockTime,
  setPattern,
} from './appLockSettings';
export { patternAttempts } from './attempts';
export { leaveForNewSignIn } from './leaveForNewSignIn';
