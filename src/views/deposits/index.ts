export { chooseDepositWay } from './chooseDepositWay';
export { openDeposit } from './openDeposit';
export { type MoneyWay, WayList } from './WayList';
