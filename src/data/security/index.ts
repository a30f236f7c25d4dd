export { hasFactor } from './hasFactor';
export { latestUserQuery } from './latestUserQuery';
export { type Protection, protectionOf, securityLevelOf } from './protection';
export { securityInfo, uaTime } from './securityInfo';
export { useProtection } from './useProtection';
