import { createStore } from 'zustand/vanilla';

/** Optional labels on the pro chart. Apply to all symbols, until the app is restarted. */
export const chartLabels = createStore(() => ({ showsCountdown: true, showsHighLow: false }));
