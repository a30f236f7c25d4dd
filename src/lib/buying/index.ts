export {
  coinsText,
  findPurchaseProblem,
  moneyDecimals,
  moneyText,
  type PaymentMethodLimits,
  type PurchaseLimits,
  type PurchaseProblem,
  purchaseLimitsOf,
} from './amounts';
export { calculateQuote } from './quote';
