export { askForCodes } from './askForCodes';
export { endResendPauses } from './codes/resendTimes';
export { sendVerificationCode } from './codes/sendCode';
export { FactorField } from './FactorField';
export { proveFor } from './proveFor';
export type { VerificationFields, VerificationItem } from './VerificationItem';
export { verifySecurity } from './verifySecurity';
