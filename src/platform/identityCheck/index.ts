export { canCheckIdentity, type IdentityCheck, runIdentityCheck } from './runIdentityCheck';
