import { useCoin } from '@/data/markets';
import { flag, oneOf, type Reader, text } from '@/lib/read';
import { storedSetting, useStoredSetting } from '@/platform/storage';

/** Coins in which totals can be displayed. */
export const VALUATION_CURRENCIES = ['USDT', 'BTC'] as const;
export type ValuationCurrency = (typeof VALUATION_CURRENCIES)[number];

const DECIMALS: Readonly<Record<ValuationCurrency, number>> = { USDT: 2, BTC: 8 };

const readCurrency: Reader<ValuationCurrency> = (value) =>
  oneOf(...VALUATION_CURRENCIES)(text(value).toUpperCase());

const amountsHidden = storedSetting('kAssetCurrencyHiddenStatusKey', flag, false, { of: 'user' });
const valuationCurrency = storedSetting<ValuationCurrency>(
  'kAssetCurrencyKey',
  readCurrency,
  'USDT',
  { of: 'user' },
);

/**
 * Returns whether the user hides amounts. This also applies to percentages, axes and tooltips that
 * would reveal them.
 */
export const useAmountsHidden = (): boolean => useStoredSetting(amountsHidden);
/** Returns whether another user of this phone hides amounts. */
export const hidesAmounts = (uid: string): boolean => amountsHidden.getOf(uid);
export const toggleAmountsHidden = () => amountsHidden.set(!amountsHidden.get());

/** Displayed instead of a hidden amount. */
export const HIDDEN_AMOUNT = '******';

/** Returns a function that hides amounts if the user wants it: `maskAmount('12.50 USDT')`. */
export function useAmountMask() {
  const isHidden = useAmountsHidden();
  return (text: string): string => (isHidden ? HIDDEN_AMOUNT : text);
}

/** Returns the coin in which totals are displayed, and its number of decimals. */
export function useValuationCurrency(): {
  readonly currency: ValuationCurrency;
  readonly decimals: number;
} {
  const currency = useStoredSetting(valuationCurrency);
  return { currency, decimals: useCoin(currency)?.showPrecision ?? DECIMALS[currency] };
}

export const setValuationCurrency = (currency: ValuationCurrency) =>
  valuationCurrency.set(currency);
