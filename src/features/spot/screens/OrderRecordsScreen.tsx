import { Funnel } from 'lucide-react';
import { useState } from 'react';
import { useLiveSpotAccount, usualHistoryFilter } from '@/data/spotOrders';
import type { PageArguments } from '@/navigation';
import { useText } from '@/texts';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { NavigationBarAction } from '@/ui-kit/NavigationBar/NavigationBarAction';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { chooseHistoryFilter } from '../records/chooseHistoryFilter';
import { Fills } from '../records/Fills';
import { OpenOrderRecords } from '../records/OpenOrderRecords';
import { OrderHistory } from '../records/OrderHistory';

/** All that the user has ordered and traded on the spot market. */
export function OrderRecordsScreen({ tab: first }: PageArguments<'/spotOrderScreen'>) {
  const t = useText();
  useLiveSpotAccount();
  const [tab, setTab] = useState(first);
  const [filter, setFilter] = useState(usualHistoryFilter);
  const changeFilter = async () => {
    const chosen = await chooseHistoryFilter(filter);
    if (chosen) setFilter(chosen);
  };
  return (
    <PageFrame
      padding="none"
      scroll={false}
      bar={
        <NavigationBar
          title={t('trade_spotOrders')}
          trailing={
            tab === 'historyOrder' && (
              <NavigationBarAction icon={Funnel} label={t('trade_select')} onClick={changeFilter} />
            )
          }
        />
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
        <TabPages<typeof tab>>
          {(shown) => {
            if (shown === 'nowOrder') return <OpenOrderRecords />;
            return shown === 'historyOrder' ? <OrderHistory filter={filter} /> : <Fills />;
          }}
        </TabPages>
      </Tabs>
    </PageFrame>
  );
}
