import { useState } from 'react';
import { MARKET_TYPES, type MarketType } from '@/data/markets';
import { go, mainLocation } from '@/navigation';
import { useText } from '@/texts';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { PriceList } from '../components/PriceList';

const tabOf = { spot: 'spot', future: 'futures' } as const;

export function MarketTab() {
  const t = useText();
  const [market, setMarket] = useState<MarketType>('spot');
  const tabs = MARKET_TYPES.map((value) => ({ value, label: t(`launch_${tabOf[value]}`) }));
  return (
    <PageFrame padding="none">
      <Tabs tabs={tabs} value={market} onChange={setMarket}>
        <div className="sticky top-0 z-10 bg-page pt-1">
          <TabBar kind="text" />
        </div>
      </Tabs>
      <PriceList
        key={market}
        market={market}
        onChoose={(symbol) => go(mainLocation(tabOf[market]), { symbol })}
      />
    </PageFrame>
  );
}
