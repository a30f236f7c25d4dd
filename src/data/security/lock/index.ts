export { noteActivity, startAppLock } from './appLock';
export { appLockSettings } from './appLockSettings';
export { patternAttempts } from './attempts';
export { hasLock } from './hasLock';
export { isCorrectPattern, type Pattern, removePattern, setPattern } from './pattern';
export { removeAccountsAndSignIn } from './removeAccountsAndSignIn';
export { setAutoLockTime } from './setAutoLockTime';
