export {
  availableBonusAmount,
  type FuturesBonus,
  isTradingBonus,
  remainingBonus,
  transferableFuturesFunds,
} from './futuresFunds';
export { roundTransferAmount, TRANSFER_DECIMALS } from './roundTransferAmount';
