export { noteActivity, startAppLock } from './appLock';
export { appLockSettings } from './appLockSettings';
export { patternAttempts } from './attempts';
export { hasLock } from './hasLock';
export { leaveForNewSignIn } from './leaveForNewSignIn';
export { fitsPattern, type Pattern, removePattern, setPattern } from './pattern';
export { setAutoLockTime } from './setAutoLockTime';
