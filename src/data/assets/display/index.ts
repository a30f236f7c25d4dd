export {
  chooseValuationCurrency,
  HIDDEN_AMOUNT,
  toggleAmountsHidden,
  useAmountsHidden,
  useAmountText,
  useValuation,
  VALUATION_CURRENCIES,
  type ValuationCurrency,
} from './assetDisplay';
export {
  type CurrencyChoice,
  currencyCode,
  currencySign,
  displayCurrency,
} from './displayCurrency';
export { formatBalance } from './formatBalance';
export { useWorth } from './useWorth';
