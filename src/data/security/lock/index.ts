export { noteActivity, startAppLock } from './appLock';
export {
  appLockSettings,
  hasLock,
  setAutoLockTime,
} from './appLockSettings';
export { patternAttempts } from './attempts';
export { leaveForNewSignIn } from './leaveForNewSignIn';
export { fitsPattern, type Pattern, removePattern, setPattern } from './pattern';
