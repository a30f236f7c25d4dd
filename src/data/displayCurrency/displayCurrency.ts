import { createStore, type StoreApi } from 'zustand/vanilla';
import { readStoredJson, writeStoredJson } from '@/platform/storage';
import { type CurrencyChoice, readCurrencyChoice, US_DOLLAR } from './CurrencyChoice';
import type { FiatRate } from './FiatRate';

const STORED = 'currency';

export interface DisplayCurrency {
  readonly choice: CurrencyChoice;
  /** By currency code; empty until the market information has come. */
  readonly rates: ReadonlyMap<string, FiatRate>;
}

let store: StoreApi<DisplayCurrency> | null = null;

/** Made on first use, when start-up has opened the device's store. */
export function displayCurrency(): StoreApi<DisplayCurrency> {
  store ??= createStore(() => ({
    choice: readStoredJson(STORED, readCurrencyChoice, US_DOLLAR),
    rates: new Map(),
  }));
  return store;
}

export function chooseDisplayCurrency(choice: CurrencyChoice): void {
  displayCurrency().setState({ choice });
  writeStoredJson(STORED, choice);
}

/** Called with each load of the market information; it replaces all rates. */
export function setFiatRates(rates: Iterable<FiatRate>): void {
  displayCurrency().setState({
    rates: new Map(Array.from(rates, (rate) => [rate.lang_coin, rate])),
  });
}
