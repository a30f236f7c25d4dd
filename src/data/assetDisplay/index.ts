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
export { formatBalance } from './formatBalance';
