export { hasVerificationMethod } from './hasVerificationMethod';
export { latestUserQuery } from './latestUserQuery';
export { buildSecurityInfo, deviceTime } from './securityInfo';
export { useVerificationMethods } from './useVerificationMethods';
export {
  securityLevelOf,
  type VerificationMethods,
  verificationMethodsOf,
} from './verificationMethods';
