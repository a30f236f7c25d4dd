export {
  chooseValuationCurrency,
  HIDDEN_AMOUNT,
  hidesAmounts,
  toggleAmountsHidden,
  useAmountsHidden,
  useAmountText,
  useValuation,
  VALUATION_CURRENCIES,
} from './assetDisplay';
export { currencyCode, currencySign, displayCurrency } from './displayCurrency';
export { formatBalance } from './formatBalance';
export { shownSum } from './shownSum';
export { coinLabel, useCoinLabel } from './useCoinLabel';
export { useDollarPair } from './useDollarPair';
export { dollarPairOf, useWorth, worthNow } from './useWorth';
