import { createStore } from 'zustand/vanilla';
import type { MarketType } from '@/data/markets';

/** What is listed before anybody types. */
export const DISCOVER_TABS = ['deal', 'rise', 'new'] as const;
export type DiscoverTab = (typeof DISCOVER_TABS)[number];

/** The market of each tab; it stays for as long as the app runs. */
export const chosenMarkets = createStore<Readonly<Record<DiscoverTab, MarketType>>>(() => ({
  deal: 'spot',
  rise: 'spot',
  new: 'spot',
}));
