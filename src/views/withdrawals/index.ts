export { chooseWithdrawalWay } from './chooseWithdrawalWay';
export { requireProof } from './requireProof';
export { useReloadWithdrawals, useTakeBack } from './useTakeBack';
