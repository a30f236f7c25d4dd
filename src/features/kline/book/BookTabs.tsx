import { useState } from 'react';
import type { SymbolRef } from '@/data/markets';
import { useText } from '@/texts';
import { StickyTabBar } from '@/ui-kit/Tabs/StickyTabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { DealsList } from './DealsList';
import { DepthPanel } from './DepthPanel';
import { OrderBookPanel } from './OrderBookPanel';

const PANELS = { book: OrderBookPanel, depth: DepthPanel, deals: DealsList };

/** Order book, depth chart and latest trades of a symbol. */
export function BookTabs(symbolRef: SymbolRef) {
  const t = useText();
  const [tab, setTab] = useState<keyof typeof PANELS>('book');
  return (
    <Tabs
      tabs={[
        { value: 'book', label: t('market_orderBook') },
        { value: 'depth', label: t('market_depthChart') },
        { value: 'deals', label: t('market_recordDeal') },
      ]}
      value={tab}
      onChange={setTab}
    >
      <StickyTabBar />
      <TabPages<typeof tab>>
        {(visibleTab) => {
          const Panel = PANELS[visibleTab];
          // Minimum height, so that the page doesn't scroll up when the user switches to a shorter
          // panel.
          return (
            <div className="min-h-[80dvh] px-4">
              <Panel {...symbolRef} />
            </div>
          );
        }}
      </TabPages>
    </Tabs>
  );
}
