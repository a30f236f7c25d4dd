import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';

/** What the last look at the exchange's domains has shown; `closed` answers, but serves nobody. */
export type ExchangeState = 'open' | 'closed' | 'unreachable';

/** Until the first look, all is well. */
export const exchangeState = createStore<ExchangeState>(() => 'open');

export const useExchangeState = () => useStore(exchangeState);
