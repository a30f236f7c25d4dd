import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { decimalText, orElse, record, text } from '@/lib/read';

const price = orElse(decimalText, null);

export const readFiatRate = record({
  /** The currency's code. */
  lang_coin: text,
  /** The currency's sign. */
  lang_logo: orElse(text, ''),
  USDT: price,
  USDC: price,
});

/** A fiat currency and what a dollar coin costs in it, under the exchange's own names. */
export type FiatRate = ReturnType<typeof readFiatRate>;

/** By currency code; empty until the market information has come. */
export const fiatRates = createStore<ReadonlyMap<string, FiatRate>>(() => new Map());

export const useFiatRate = (currency: string): FiatRate | undefined =>
  useStore(fiatRates, (rates) => rates.get(currency));
