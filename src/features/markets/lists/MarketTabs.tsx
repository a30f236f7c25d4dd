import { useState } from 'react';
import { type MarketTab, tabLabels, tabShown } from '@/data/markets/tabs';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { childShown, type MarketRequest, type Places, placesOf } from '../places';
import { TradfiPage } from '../tradfi/TradfiPage';
import { ListPages } from './ListPages';

interface MarketTabsProps {
  readonly tabs: readonly MarketTab[];
  readonly request: MarketRequest | null;
}

export function MarketTabs({ tabs, request }: MarketTabsProps) {
  const [places, setPlaces] = useState<Places>({ tab: undefined, below: {} });
  const [heard, setHeard] = useState<MarketRequest | null>(null);
  if (request !== heard) {
    setHeard(request);
    if (request?.list) setPlaces(placesOf(request.list, tabs, places));
  }
  return (
    <Tabs
      tabs={tabLabels(tabs)}
      value={String(tabShown(tabs, places.tab)?.id)}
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
              shown={childShown(tab, places)}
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
