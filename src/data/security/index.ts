export { type Protection, protectionOf, type SecurityLevel, securityLevelOf } from './protection';
export { securityInfo, uaTime } from './securityInfo';
export { useProtection } from './useProtection';
