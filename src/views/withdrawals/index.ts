export { canProveOrTell, FOR_SAFETY } from './canProveOrTell';
export { chooseWithdrawalWay } from './chooseWithdrawalWay';
export { useReloadWithdrawals, useTakeBack } from './useTakeBack';
