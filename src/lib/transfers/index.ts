export {
  availableBonusAmount,
  bonusLeft,
  type FuturesBonus,
  isTradingBonus,
  transferableFuturesFunds,
} from './futuresFunds';
export { roundTransferAmount, TRANSFER_DECIMALS } from './roundTransferAmount';
