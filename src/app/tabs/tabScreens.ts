import type { ComponentType } from 'react';
import { assetsTab } from '@/features/assets';
import { copyTradingSection } from '@/features/copying';
import { futuresTab } from '@/features/futures';
import { homeTab } from '@/features/home';
import { marketTab } from '@/features/markets';
import { spotTab } from '@/features/spot';
import { markSettled, noteWait } from '@/lib/markSettled';
import type { MainTab } from '@/navigation';
import { provideCopyTrading } from '@/views/copying';
import { loadGroundwork } from '../start/loadLater';

provideCopyTrading(copyTradingSection);

/** What a link asked a tab to show; empty where it said nothing. */
export interface TabRequest {
  readonly symbol: string;
  readonly side: string;
  /** For the market tab. */
  readonly list: 'favourites' | 'futures' | 'spot' | null;
  /** The same request may come again. */
  readonly timestamp: number;
}

type TabScreen = ComponentType<{ readonly request: TabRequest | null }>;

/** What each tab shows: an export of the feature that it belongs to. */
const loaders: Readonly<Record<MainTab, () => Promise<TabScreen>>> = {
  home: homeTab,
  market: marketTab,
  futures: futuresTab,
  spot: spotTab,
  async asset() {
    // It leads to accounts and records of other features.
    const [screen] = await Promise.all([assetsTab(), import('../featureRoutes')]);
    return screen;
  },
};

const loaded = new Map<MainTab, Promise<TabScreen>>();

async function loadWhole(tab: MainTab): Promise<TabScreen> {
  const [screen] = await Promise.all([loaders[tab](), tab === 'home' || loadGroundwork()]);
  return screen;
}

function loadAhead(tab: MainTab): Promise<TabScreen> {
  const screen = loaded.get(tab) ?? markSettled(loadWhole(tab));
  loaded.set(tab, screen);
  return screen;
}

export const loadTab = (tab: MainTab): Promise<TabScreen> => noteWait(loadAhead(tab));

/** The next call loads the tab anew. */
export const forgetTab = (tab: MainTab) => void loaded.delete(tab);

/** Once the first screen stands, so that every tab opens at once. What is lost now is asked for by the tap. */
export async function preloadTabs() {
  for (const tab of Object.keys(loaders) as MainTab[]) {
    await loadAhead(tab).catch(() => forgetTab(tab));
  }
}
