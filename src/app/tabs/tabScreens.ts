import type { ComponentType } from 'react';
import { assetsTab, futuresTab, HomeTab, marketTab, spotTab } from '@/features/shell';
import type { MainTab } from '@/navigation';

/** What a link asked a trade tab to show; empty where it said nothing. */
export interface TradeRequest {
  readonly symbol: string;
  readonly side: string;
}

type TabScreen = ComponentType<{ readonly request: TradeRequest | null }>;

/** What each tab shows: an export of the feature that it belongs to. Only the first is there at the start. */
const loaders: Readonly<Record<MainTab, () => Promise<TabScreen>>> = {
  home: async () => HomeTab,
  market: marketTab,
  futures: futuresTab,
  spot: spotTab,
  asset: assetsTab,
};

const loaded = new Map<MainTab, Promise<TabScreen>>();

export function loadTab(tab: MainTab): Promise<TabScreen> {
  const screen = loaded.get(tab) ?? loaders[tab]();
  loaded.set(tab, screen);
  return screen;
}

/** The next call loads the tab anew. */
export const forgetTab = (tab: MainTab) => void loaded.delete(tab);

/** Once the first screen stands, so that every tab opens at once. */
export async function preloadTabs() {
  for (const load of Object.values(loaders)) await load();
}
