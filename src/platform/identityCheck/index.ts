export { canCheckIdentity, runIdentityCheck } from './runIdentityCheck';
