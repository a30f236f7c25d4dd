import { Funnel } from 'lucide-react';
import { useState } from 'react';
import { useDateRangeFilter } from '@/data/paging';
import { defaultOrderHistoryFilter, useLiveSpotAccount } from '@/data/spot';
import { useText } from '@/texts';
import { NavigationBarAction } from '@/ui-kit/NavigationBar/NavigationBarAction';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { RecordFrame } from '@/views/records';
import { chooseHistoryFilter } from '../records/chooseHistoryFilter';
import { Fills } from '../records/Fills';
import { OpenOrderRecords } from '../records/OpenOrderRecords';
import { OrderHistory } from '../records/OrderHistory';

const TABS = ['nowOrder', 'historyOrder', 'historyTrade'] as const;
type Tab = (typeof TABS)[number];

/** Tabs with the user's open orders, order history and fills. */
export function OrderRecords({
  initialTabOrCoin,
}: {
  readonly initialTabOrCoin?: string | undefined;
}) {
  const t = useText();
  useLiveSpotAccount();
  const [tab, setTab] = useState<Tab>(
    TABS.find((value) => value === initialTabOrCoin) ?? 'nowOrder',
  );
  const [filter, setFilter] = useDateRangeFilter(defaultOrderHistoryFilter);
  const changeFilter = async () => {
    const selectedFilter = await chooseHistoryFilter(filter);
    if (selectedFilter) setFilter(selectedFilter);
  };
  return (
    <RecordFrame
      trailing={
        tab === 'historyOrder' && (
          <NavigationBarAction icon={Funnel} label={t('trade_select')} onClick={changeFilter} />
        )
      }
    >
      <Tabs
        tabs={[
          { value: 'nowOrder', label: t('trade_nowOrder') },
          { value: 'historyOrder', label: t('trade_orderHistoryOrder') },
          { value: 'historyTrade', label: t('trade_orderHistoryTrade') },
        ]}
        value={tab}
        onChange={setTab}
      >
        <TabBar size="small" />
        <TabPages<Tab>>
          {(visibleTab) => {
            if (visibleTab === 'nowOrder') return <OpenOrderRecords />;
            return visibleTab === 'historyOrder' ? <OrderHistory filter={filter} /> : <Fills />;
          }}
        </TabPages>
      </Tabs>
    </RecordFrame>
  );
}
