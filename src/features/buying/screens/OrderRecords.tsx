/*
 * Shows the user's orders in two tabs, each with its own coin filter, and a switch for cancelled
 * orders in the completed tab. The filters are kept here as state and turned into a query on each
 * render. Coin and switch are part of the query key, so changing one selects a different cached
 * list instead of altering the current one.
 */
import { useQueryClient } from '@tanstack/react-query';
import { Funnel } from 'lucide-react';
import { useState } from 'react';
import { useText } from '@/texts';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { NavigationBarAction } from '@/ui-kit/NavigationBar/NavigationBarAction';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { RecordFrame } from '@/views/records';
import { chooseCoinFilter } from '../orders/chooseCoinFilter';
import { OrderList } from '../orders/OrderList';
import { completedOrdersQuery, unfinishedOrdersQuery } from '../orders/orderQueries';

/**
 * Names used by this screen only; the path and key of the completed orders say "complete".
 */
type Tab = 'unfinished' | 'completed';

/** Orders of coins for money, in progress and completed. */
export function OrderRecords() {
  const t = useText();
  const [tab, setTab] = useState<Tab>('unfinished');
  // An empty string stands for all coins. It also leaves the funnel icon without its accent
  // colour.
  const [coins, setCoins] = useState({ unfinished: '', completed: '' });
  const [showCanceled, setShowCanceled] = useState(false);
  const client = useQueryClient();
  // The tab is the one shown at the time of the tap, so the choice goes to that tab's filter even
  // though it arrives later. Compared with undefined, because an empty string is a real choice
  // that resets the filter. The updater function keeps the other tab's current coin.
  const changeFilter = async () => {
    const coin = await chooseCoinFilter(client, coins[tab]);
    if (coin !== undefined) setCoins((current) => ({ ...current, [tab]: coin }));
  };
  return (
    <RecordFrame
      trailing={
        <NavigationBarAction
          icon={Funnel}
          label={t('assets_orderFilterTitle')}
          onClick={changeFilter}
          className={coins[tab] && 'text-accent'}
        />
      }
    >
      <Tabs
        tabs={[
          { value: 'unfinished', label: t('assets_ordersTabInProgress') },
          { value: 'completed', label: t('assets_ordersTabCompleted') },
        ]}
        value={tab}
        onChange={setTab}
      >
        <TabBar size="small" />
        <TabPages<Tab>>
          {(page) =>
            page === 'unfinished' ? (
              <OrderList query={unfinishedOrdersQuery(coins.unfinished)} />
            ) : (
              <>
                <div className="flex justify-end px-4">
                  <CheckRow checked={showCanceled} onChange={setShowCanceled}>
                    {t('assets_orderShowCanceled')}
                  </CheckRow>
                </div>
                <OrderList query={completedOrdersQuery({ coin: coins.completed, showCanceled })} />
              </>
            )
          }
        </TabPages>
      </Tabs>
    </RecordFrame>
  );
}
