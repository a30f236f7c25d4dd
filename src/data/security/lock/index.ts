export { noteActivity, startAppLock } from './appLock';
export { appLockSettings } from './appLockSettings';
export { hasLock } from './hasLock';
export { isCorrectPattern, type Pattern, removePattern, setPattern } from './pattern';
export { patternAttempts } from './patternAttempts';
export { removeAccountsAndSignIn } from './removeAccountsAndSignIn';
export { setAutoLockTime } from './setAutoLockTime';
