import { useState } from 'react';
import { findSelectedTab, type MarketTab, toTabOptions } from '@/data/markets/tabs';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import {
  type ChosenTabs,
  type MarketListRequest,
  selectedChildOf,
  tabsForList,
} from '../chosenTabs';
import { TradfiPage } from '../tradfi/TradfiPage';
import { ListPages } from './ListPages';

interface MarketTabsProps {
  readonly tabs: readonly MarketTab[];
  readonly request: MarketListRequest | null;
}

export function MarketTabs({ tabs, request }: MarketTabsProps) {
  const [places, setPlaces] = useState<ChosenTabs>({ tab: undefined, below: {} });
  const [heard, setHeard] = useState<MarketListRequest | null>(null);
  if (request !== heard) {
    setHeard(request);
    if (request?.list) setPlaces(tabsForList(request.list, tabs, places));
  }
  return (
    <Tabs
      tabs={toTabOptions(tabs)}
      value={String(findSelectedTab(tabs, places.tab)?.id)}
      onChange={(id) => setPlaces({ ...places, tab: Number(id) })}
    >
      <TabBar kind="text" />
      <TabPages>
        {(id) => {
          const tab = tabs.find((one) => String(one.id) === id);
          if (!tab) return null;
          const Page = tab.fixedType === 'TRADFI' ? TradfiPage : ListPages;
          return (
            <Page
              parent={tab}
              shown={selectedChildOf(tab, places)}
              onChoose={(child) =>
                setPlaces((last) => ({ ...last, below: { ...last.below, [tab.id]: child } }))
              }
            />
          );
        }}
      </TabPages>
    </Tabs>
  );
}
