export { appLockSettings, noteActivity, startAppLock } from './appLock';
