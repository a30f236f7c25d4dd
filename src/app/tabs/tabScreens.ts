import type { ComponentType } from 'react';
import { assetsTab } from '@/features/assets';
import { copyTradingSection } from '@/features/copying';
import { futuresTab } from '@/features/futures';
import { homeTab } from '@/features/home';
import { marketTab } from '@/features/markets';
import { spotTab } from '@/features/spot';
import { markSettled, trackScriptLoad } from '@/lib/scriptLoading';
import type { MainTab } from '@/navigation';
import { provideCopyTrading } from '@/views/copying';
import { loadSharedCode } from '../start/loadSharedCode';

provideCopyTrading(copyTradingSection);

/** Content that a link wants a tab to show. `symbol` and `side` are empty if not in the link. */
export interface TabRequest {
  readonly symbol: string;
  readonly side: string;
  /** Only for the market tab. */
  readonly list: 'favourites' | 'futures' | 'spot' | null;
  /** Distinguishes two links with the same content. */
  readonly timestamp: number;
}

type TabScreen = ComponentType<{ readonly request: TabRequest | null }>;

const loaders: Readonly<Record<MainTab, () => Promise<TabScreen>>> = {
  home: homeTab,
  market: marketTab,
  futures: futuresTab,
  spot: spotTab,
  async asset() {
    // The assets tab links to accounts and records of other features, so it needs their routes.
    const [screen] = await Promise.all([assetsTab(), import('../featureRoutes')]);
    return screen;
  },
};

const loaded = new Map<MainTab, Promise<TabScreen>>();

async function loadWithSharedCode(tab: MainTab): Promise<TabScreen> {
  const [screen] = await Promise.all([loaders[tab](), tab === 'home' || loadSharedCode()]);
  return screen;
}

function preloadTab(tab: MainTab): Promise<TabScreen> {
  const screen = loaded.get(tab) ?? markSettled(loadWithSharedCode(tab));
  loaded.set(tab, screen);
  return screen;
}

export const loadTab = (tab: MainTab): Promise<TabScreen> => trackScriptLoad(preloadTab(tab));

/** Makes `loadTab` load the tab again, after a failure. */
export const forgetTab = (tab: MainTab) => void loaded.delete(tab);

/**
 * Loads all tabs in advance, so that they open immediately. A tab that fails to load is loaded
 * again when the user taps it.
 */
export async function preloadTabs() {
  for (const tab of Object.keys(loaders) as MainTab[]) {
    await preloadTab(tab).catch(() => forgetTab(tab));
  }
}
