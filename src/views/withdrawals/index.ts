export { chooseWithdrawalMethod } from './chooseWithdrawalMethod';
export { ensureCanVerify, SECURITY_TIP_TEXTS } from './ensureCanVerify';
export { useCancelWithdrawal, useReloadWithdrawals } from './useCancelWithdrawal';
