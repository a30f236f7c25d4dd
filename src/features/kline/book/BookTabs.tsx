import { useState } from 'react';
import type { Listed } from '@/data/markets';
import { useText } from '@/texts';
import { StickyTabBar } from '@/ui-kit/Tabs/StickyTabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { DealsList } from './DealsList';
import { DepthPanel } from './DepthPanel';
import { OrderBookPanel } from './OrderBookPanel';

const PANELS = { book: OrderBookPanel, depth: DepthPanel, deals: DealsList };

/** Who wants to trade a symbol now, and who just did. */
export function BookTabs(listed: Listed) {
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
        {(shown) => {
          const Panel = PANELS[shown];
          // The tabs stay where they are when a shorter panel takes the place of a long one.
          return (
            <div className="min-h-[80dvh] px-4">
              <Panel {...listed} />
            </div>
          );
        }}
      </TabPages>
    </Tabs>
  );
}
