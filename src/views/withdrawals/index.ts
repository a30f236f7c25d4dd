export { chooseWithdrawalWay } from './chooseWithdrawalWay';
export { FOR_SAFETY, requireProof } from './requireProof';
export { useReloadWithdrawals, useTakeBack } from './useTakeBack';
