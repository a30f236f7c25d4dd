export { chooseDepositWay } from './chooseDepositWay';
export { OBSTACLE_TEXTS, openDeposit } from './openDeposit';
export { type MoneyWay, WayList } from './WayList';
