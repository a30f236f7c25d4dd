export { noteActivity, startAppLock } from './appLock';
export { appLockSettings } from './appLockSettings';
