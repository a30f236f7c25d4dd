export { chooseDepositWay } from './chooseDepositWay';
export { openDeposit } from './openDeposit';
