export { type Protection, protectionOf, type SecurityLevel, securityLevelOf } from './protection';
export { useProtection } from './useProtection';
