import { useState } from 'react';
import { useOpenSpotOrders } from '@/data/spot';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { TradePageTabs } from '@/views/trade';
import { Assets } from './Assets';
import { OpenOrders } from './OpenOrders';

/** Tabs with the user's open orders and spot balances. */
export function AccountTabs() {
  const t = useText();
  const count = useOpenSpotOrders()?.length;
  const [tab, setTab] = useState<'orders' | 'assets'>('orders');
  return (
    <TradePageTabs
      tabs={[
        { value: 'orders', label: t('trade_nowOrder'), count },
        { value: 'assets', label: t('trade_assets') },
      ]}
      value={tab}
      onChange={setTab}
      onRecords={() =>
        push('/spotOrderScreen', { tab: tab === 'orders' ? 'nowOrder' : 'historyOrder' })
      }
    >
      {(visibleTab) => (visibleTab === 'orders' ? <OpenOrders /> : <Assets />)}
    </TradePageTabs>
  );
}
