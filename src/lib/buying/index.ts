export {
  type AmountFault,
  amountFault,
  type Limits,
  limitsOf,
  moneyDecimals,
  moneyText,
  type WayLimits,
} from './amounts';
export { quoteOf } from './quote';
