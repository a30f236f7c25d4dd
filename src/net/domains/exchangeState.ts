import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

/**
 * Result of the latest check of the exchange's domains. `closed` means that it responds, but only
 * with an error.
 */
export type ExchangeState = 'open' | 'closed' | 'unreachable';

/** Assumed to be open until the first check. */
export const exchangeState = createStore<ExchangeState>(() => 'open');

export const useExchangeState = () => useStore(exchangeState);
