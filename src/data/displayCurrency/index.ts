export {
  type CurrencyChoice,
  currencyCode,
  currencySign,
  displayCurrency,
} from './displayCurrency';
export { useWorth } from './useWorth';
