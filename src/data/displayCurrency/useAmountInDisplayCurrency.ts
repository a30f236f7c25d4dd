import { useStore } from 'zustand';
import type { DecimalInput } from '@/lib/decimal';
import { displayCurrency } from './displayCurrency';
import { formatAmountInDisplayCurrency, type ValueFormat } from './formatAmountInDisplayCurrency';

/** Rates come rarely, amounts all the time: the text is worked out once for each. */
export const useAmountInDisplayCurrency = (amount: DecimalInput, format?: ValueFormat): string =>
  formatAmountInDisplayCurrency(amount, format, useStore(displayCurrency()));

export const useCurrencyChoice = () => useStore(displayCurrency(), (state) => state.choice);
