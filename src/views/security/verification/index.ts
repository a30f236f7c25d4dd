export { endResendPauses } from './codes/resendTimes';
export { sendVerificationCode } from './codes/sendCode';
export { FactorField } from './FactorField';
export { proveAndSend } from './proveAndSend';
export type { Factor, VerificationFields, VerificationItem } from './VerificationItem';
export { type GuardedAction, type SecurityProof, verifyAction } from './verifyAction';
export { verifySecurity } from './verifySecurity';
