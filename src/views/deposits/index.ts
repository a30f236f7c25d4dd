export { openDeposit } from './openDeposit';
