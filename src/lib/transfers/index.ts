export {
  freeOfBonus,
  type GivenBonus,
  isTradingBonus,
  ownFuturesFunds,
  trialFundsLeft,
} from './futuresFunds';
export { sentAmount, TRANSFER_DECIMALS } from './sentAmount';
