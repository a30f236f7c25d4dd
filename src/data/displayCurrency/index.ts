export { type CurrencyChoice, currencyCode, currencySign } from './CurrencyChoice';
export { chooseDisplayCurrency, displayCurrency, setFiatRates } from './displayCurrency';
export { type FiatRate, readFiatRate } from './FiatRate';
export { formatAmountInDisplayCurrency } from './formatAmountInDisplayCurrency';
export { useAmountInDisplayCurrency, useCurrencyChoice } from './useAmountInDisplayCurrency';
