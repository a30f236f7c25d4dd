export {
  HIDDEN_AMOUNT,
  hidesAmounts,
  setValuationCurrency,
  toggleAmountsHidden,
  useAmountMask,
  useAmountsHidden,
  useValuationCurrency,
  VALUATION_CURRENCIES,
} from './assetDisplay';
export { currencyCode, currencySign, displayCurrency } from './displayCurrency';
export { formatAmountAndCoin } from './formatAmountAndCoin';
export { formatBalance } from './formatBalance';
export { coinLabel, useCoinLabel } from './useCoinLabel';
export { useDollarPair } from './useDollarPair';
export { dollarPairOf, fiatValueNow, useFiatValue } from './useFiatValue';
