import { useState } from 'react';
import { type Contract, useFuturesPositions } from '@/data/futures/account';
import { useFuturesTriggerOrders, useOpenFuturesOrders } from '@/data/futures/orders';
import { checkFuturesAccountOpen, push } from '@/navigation';
import { useText } from '@/texts';
import { TradePageTabs } from '@/views/trade';
import { OpenOrders } from '../orders/OpenOrders';
import { countListedOrders, initialOrderKind, selectedOrderKind } from '../orders/orderKinds';
import { Assets } from '../positions/Assets';
import { Positions } from '../positions/Positions';

type Tab = 'positions' | 'orders' | 'assets';

/** Tab of the records page that opens from each tab. */
const RECORDS = { positions: 'positions', orders: 'current', assets: 'fundingFlow' } as const;

export function AccountTabs({ contract }: { readonly contract: Contract }) {
  const t = useText();
  const [tab, setTab] = useState<Tab>('positions');
  const positionCount = useFuturesPositions()?.length;
  const orders = useOpenFuturesOrders();
  const triggers = useFuturesTriggerOrders();
  const orderCount = orders && triggers && countListedOrders({ orders, triggers });
  const selectTab = (next: Tab) => {
    if (next === 'orders') selectedOrderKind.setState(initialOrderKind(), true);
    setTab(next);
  };
  const openRecords = () => {
    if (checkFuturesAccountOpen()) void push('/futures/history', { tab: RECORDS[tab] });
  };
  return (
    <TradePageTabs
      tabs={[
        { value: 'positions', label: t('trade_position'), count: positionCount },
        { value: 'orders', label: t('trade_nowOrder'), count: orderCount },
        { value: 'assets', label: t('trade_assets') },
      ]}
      value={tab}
      onChange={selectTab}
      onRecords={openRecords}
    >
      {(visibleTab) => {
        if (visibleTab === 'positions') return <Positions contract={contract} />;
        return visibleTab === 'orders' ? <OpenOrders contract={contract} /> : <Assets />;
      }}
    </TradePageTabs>
  );
}
