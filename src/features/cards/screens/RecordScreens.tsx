/*
 * Lists the records of one card and lets the user filter them. The filter hooks hold the chosen
 * values, the funnel button in the bar opens the dialog that changes them, and the lists get the
 * current filter as a prop. The screen with tabs has a separate filter for each tab, so a change
 * on one leaves the other alone.
 */
import { Funnel } from 'lucide-react';
import { useState } from 'react';
import { useDateRangeFilter } from '@/data/paging';
import type { ScreenProps } from '@/navigation';
import { useText } from '@/texts';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { NavigationBarAction } from '@/ui-kit/NavigationBar/NavigationBarAction';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { chooseCardFilter } from '../records/chooseCardFilter';
import { defaultCardFilter } from '../records/filter';
import { PaymentList, TopUpList, TopUpsAndOpeningFeeList } from '../records/lists';
import {
  PAYMENT_STATE_TEXTS,
  PAYMENT_TYPE_TEXTS,
  TOP_UP_FILTER_TEXTS,
} from '../records/recordTexts';

/**
 * These values are also the keys of `filters` in `CardRecordsScreen`, which is how the funnel
 * button finds the filter of the open tab.
 */
type Tab = 'payments' | 'topUps';

function usePaymentFilter(cardNo: string) {
  // The card number is part of the name, so filters of different cards have different names.
  const [filter, setFilter] = useDateRangeFilter(defaultCardFilter, `payments of ${cardNo}`);
  const change = async () => {
    const [types, states] = [PAYMENT_TYPE_TEXTS, PAYMENT_STATE_TEXTS];
    const newFilter = await chooseCardFilter({ initialFilter: filter, types, states });
    // A falsy result means that the dialog gave no new filter, so the current one stays.
    if (newFilter) setFilter(newFilter);
  };
  return { filter, change };
}

/** Returns null as the filter until the user sets one. The list then contains all top-ups. */
function useTopUpFilter(name: string) {
  // `isSet` is split off, so that the dialog gets a plain filter. The default values are needed
  // even while the list is unfiltered, because the dialog starts with them.
  const [{ isSet, ...filter }, setFilter] = useDateRangeFilter(
    () => ({ ...defaultCardFilter(), isSet: false }),
    name,
  );
  const change = async () => {
    const newFilter = await chooseCardFilter({
      initialFilter: filter,
      states: TOP_UP_FILTER_TEXTS,
    });
    // The flag is set even if the new filter equals the default. If the user confirms the dialog
    // without a change, `filter` goes from null to the default values, and the list is then
    // limited by them. Nothing in this hook resets the flag.
    if (newFilter) setFilter({ ...newFilter, isSet: true });
  };
  return { filter: isSet ? filter : null, change };
}

/** Records of a card on two tabs: payments, and top-ups together with the card's opening fee. */
export function CardRecordsScreen({ cardNo, showRecharge }: ScreenProps<'/zIzavRecordListScreen'>) {
  const t = useText();
  // `showRecharge` chooses the tab for the first render. Later changes of it have no effect,
  // because `useState` ignores its argument from then on.
  const [tab, setTab] = useState<Tab>(showRecharge ? 'topUps' : 'payments');
  // Both hooks run on every render, whichever tab is open, because React needs the same hook calls
  // in the same order each time.
  const filters = {
    payments: usePaymentFilter(cardNo),
    topUps: useTopUpFilter(`top-ups and price of ${cardNo}`),
  };
  // The funnel button follows `tab`, the selected tab. The list follows `visibleTab`, the page
  // being drawn, so each page gets the list and the filter that belong together.
  return (
    <PageFrame
      padding="none"
      scroll={false}
      bar={
        <NavigationBar
          title={t('assets_recordsTransactionDetails')}
          trailing={
            <NavigationBarAction
              icon={Funnel}
              label={t('assets_select')}
              onClick={filters[tab].change}
            />
          }
        />
      }
    >
      <Tabs
        tabs={[
          { value: 'payments', label: t('assets_managementTransactions') },
          { value: 'topUps', label: t('assets_managementRechargeRecords') },
        ]}
        value={tab}
        onChange={setTab}
      >
        <TabBar />
        <TabPages<Tab>>
          {(visibleTab) =>
            visibleTab === 'payments' ? (
              <PaymentList cardNo={cardNo} filter={filters.payments.filter} />
            ) : (
              <TopUpsAndOpeningFeeList cardNo={cardNo} filter={filters.topUps.filter} />
            )
          }
        </TabPages>
      </Tabs>
    </PageFrame>
  );
}

/** All top-ups of a card with their fees. */
export function TopUpRecordsScreen({ cardNo }: ScreenProps<'/zIzavRechargeRecordsListScreen'>) {
  const t = useText();
  // This name differs from the one on the tab with top-ups and the opening fee, which keeps the
  // two filters apart.
  const { filter, change } = useTopUpFilter(`top-ups of ${cardNo}`);
  return (
    <PageFrame
      padding="none"
      scroll={false}
      bar={
        <NavigationBar
          title={t('assets_rechargeRecords')}
          trailing={
            <NavigationBarAction icon={Funnel} label={t('assets_select')} onClick={change} />
          }
        />
      }
    >
      <TopUpList cardNo={cardNo} filter={filter} />
    </PageFrame>
  );
}
