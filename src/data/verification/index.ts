export { sendVerificationCode } from './codes/sendVerificationCode';
export { FactorField } from './FactorField';
export type { Factor, VerificationFields, VerificationItem } from './VerificationItem';
export { verifySecurity } from './verifySecurity';
