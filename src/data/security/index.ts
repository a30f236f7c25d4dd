export { hasVerificationMethod } from './hasVerificationMethod';
export { latestUserQuery } from './latestUserQuery';
export { securityInfo, uaTime } from './securityInfo';
export { useVerificationMethods } from './useVerificationMethods';
export {
  securityLevelOf,
  type VerificationMethods,
  verificationMethodsOf,
} from './verificationMethods';
