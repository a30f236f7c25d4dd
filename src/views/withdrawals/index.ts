export { chooseWithdrawalMethod } from './chooseWithdrawalMethod';
export { ensureHasVerificationMethod, SECURITY_TIP_TEXTS } from './ensureHasVerificationMethod';
export { useCancelWithdrawal, useReloadWithdrawals } from './useCancelWithdrawal';
