import { useCoin } from '@/data/markets';
import { flag, oneOf, type Reader, text } from '@/lib/read';
import { storedChoice, useChoice } from '@/platform/storage';

/** The coins in which the user can have everything counted. */
export const VALUATION_CURRENCIES = ['USDT', 'BTC'] as const;
export type ValuationCurrency = (typeof VALUATION_CURRENCIES)[number];

const DECIMALS: Readonly<Record<ValuationCurrency, number>> = { USDT: 2, BTC: 8 };

const readCurrency: Reader<ValuationCurrency> = (value) =>
  oneOf(...VALUATION_CURRENCIES)(text(value).toUpperCase());

const amountsHidden = storedChoice('kAssetCurrencyHiddenStatusKey', flag, false, { of: 'user' });
const valuationCurrency = storedChoice<ValuationCurrency>(
  'kAssetCurrencyKey',
  readCurrency,
  'USDT',
  { of: 'user' },
);

/** One eye hides amounts everywhere: also what could be read from shares, axes and tooltips. */
export const useAmountsHidden = (): boolean => useChoice(amountsHidden);
/** For amounts of another user of this phone, who may have hidden theirs. */
export const hidesAmounts = (uid: string): boolean => amountsHidden.getOf(uid);
export const toggleAmountsHidden = () => amountsHidden.set(!amountsHidden.get());

/** What stands in the place of an amount that nobody else shall see. */
export const HIDDEN_AMOUNT = '******';

/** `const amount = useAmountText()`, then `amount('12.50 USDT')`: as it is, or hidden. */
export function useAmountText() {
  const isHidden = useAmountsHidden();
  return (shown: string): string => (isHidden ? HIDDEN_AMOUNT : shown);
}

/** The coin in which totals are told, and with how many decimals. */
export function useValuation(): { readonly currency: ValuationCurrency; readonly places: number } {
  const currency = useChoice(valuationCurrency);
  return { currency, places: useCoin(currency)?.showPrecision ?? DECIMALS[currency] };
}

export const chooseValuationCurrency = (currency: ValuationCurrency) =>
  valuationCurrency.set(currency);
