import { useStore } from 'zustand';
import type { DecimalInput } from '@/lib/decimal';
import { displayCurrency } from './displayCurrency';
import { formatAmountInDisplayCurrency, type ValueFormat } from './formatAmountInDisplayCurrency';

/** Draws again only when the text itself changes. */
export const useAmountInDisplayCurrency = (amount: DecimalInput, format?: ValueFormat): string =>
  useStore(displayCurrency(), (state) => formatAmountInDisplayCurrency(amount, format, state));

export const useCurrencyChoice = () => useStore(displayCurrency(), (state) => state.choice);
