export { cancelWithdrawal } from './cancelWithdrawal';
