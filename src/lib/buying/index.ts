export {
  type AmountFault,
  amountFault,
  coinsText,
  type Limits,
  limitsOf,
  moneyDecimals,
  moneyText,
  type WayLimits,
} from './amounts';
export { quoteOf } from './quote';
