export { askForCodes } from './askForCodes';
export { endResendPauses } from './codes/resendTimes';
export { sendVerificationCode } from './codes/sendCode';
export { FactorField } from './FactorField';
export type { VerificationFields, VerificationItem } from './VerificationItem';
export { verifyForAction } from './verifyForAction';
export { verifySignedOutUser } from './verifySignedOutUser';
