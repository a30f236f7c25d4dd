import { createStore } from 'zustand/vanilla';
import type { MarketType } from '@/data/markets';

/** Tabs of `Discover`: most traded, top gainers, new listings. */
export const DISCOVER_TABS = ['deal', 'rise', 'new'] as const;
export type DiscoverTab = (typeof DISCOVER_TABS)[number];

/** The market selected on each tab. Kept until the app is closed. */
export const selectedMarkets = createStore<Readonly<Record<DiscoverTab, MarketType>>>(() => ({
  deal: 'spot',
  rise: 'spot',
  new: 'spot',
}));
