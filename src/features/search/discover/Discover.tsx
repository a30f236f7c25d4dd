/*
 * Shows three lists under one row of tabs, each with its own switch between market types. The open
 * tab is local state and starts at `deal` on each mount, whereas the market of each tab lives in
 * the `selectedMarkets` store and outlasts the component. A page reads its market from that store
 * and hands it to the list it renders, so a tap on the switch goes through the store and comes
 * back as a new prop.
 */
import { useState } from 'react';
import { useStore } from 'zustand';
import { MARKET_TYPES } from '@/data/markets';
import { go, mainLocation } from '@/navigation';
import { useText } from '@/texts';
import { EndArrow } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { NewCoins } from './NewCoins';
import { RankedSymbols } from './RankedSymbols';
import { DISCOVER_TABS, type DiscoverTab, selectedMarkets } from './selectedMarkets';

/**
 * Text keys, which `Discover` translates on render. The record type makes the compiler demand a
 * title for each value in `DISCOVER_TABS`.
 */
const TITLES: Readonly<Record<DiscoverTab, string>> = {
  deal: 'home_searchHot',
  rise: 'home_change',
  new: 'home_newCoin',
};

/** Most traded symbols, top gainers and new listings. Displayed until the user types. */
export function Discover() {
  const t = useText();
  const [tab, setTab] = useState<DiscoverTab>('deal');
  return (
    <section>
      <div className="flex h-10 items-center px-4">
        <h2 className="flex-1 font-semibold text-16">{t('home_searchDiscover')}</h2>
        <PressableSurface
          onClick={() => go(mainLocation('market'))}
          className="touch-target flex items-center rounded-md ps-1 text-12 text-secondary"
        >
          {t('home_searchViewAll')}
          <EndArrow />
        </PressableSurface>
      </div>
      <Tabs
        tabs={DISCOVER_TABS.map((value) => ({ value, label: t(TITLES[value]) }))}
        value={tab}
        onChange={setTab}
      >
        <TabBar size="small" />
        <TabPages<DiscoverTab>>{(page) => <DiscoverPage tab={page} />}</TabPages>
      </Tabs>
    </section>
  );
}

function DiscoverPage({ tab }: { readonly tab: DiscoverTab }) {
  const t = useText();
  // Selects only this tab's market, so a change on another tab doesn't re-render this page. The
  // market is also the key of the list below, so a switch mounts a fresh list instead of reusing
  // the state of the old one.
  const market = useStore(selectedMarkets, (markets) => markets[tab]);
  return (
    <>
      <div className="pt-3">
        <TabRow
          kind="segmented"
          size="mini"
          tabs={MARKET_TYPES.map((value) => ({
            value,
            label: t(value === 'spot' ? 'market_spot' : 'market_futures'),
          }))}
          value={market}
          onChange={(next) => selectedMarkets.setState({ [tab]: next })}
        />
      </div>
      {tab === 'new' ? (
        <NewCoins key={market} market={market} />
      ) : (
        <RankedSymbols key={market} market={market} ranking={tab} />
      )}
    </>
  );
}
