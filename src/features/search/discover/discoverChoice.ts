import { createStore } from 'zustand/vanilla';
import type { MarketType } from '@/data/markets';

/** What is listed before anybody types. */
export const DISCOVER_TABS = ['deal', 'rise', 'new'] as const;
export type DiscoverTab = (typeof DISCOVER_TABS)[number];

interface DiscoverChoice {
  readonly tab: DiscoverTab;
  readonly markets: Readonly<Record<DiscoverTab, MarketType>>;
}

/** Stays for as long as the app runs. */
export const discoverChoice = createStore<DiscoverChoice>(() => ({
  tab: 'deal',
  markets: { deal: 'spot', rise: 'spot', new: 'spot' },
}));

export const chooseMarket = (tab: DiscoverTab, market: MarketType) =>
  discoverChoice.setState(({ markets }) => ({ markets: { ...markets, [tab]: market } }));
