import { Funnel } from 'lucide-react';
import { useState } from 'react';
import { useDatedFilter } from '@/data/paging';
import type { PageArguments } from '@/navigation';
import { useText } from '@/texts';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { NavigationBarAction } from '@/ui-kit/NavigationBar/NavigationBarAction';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { chooseCardFilter } from '../records/chooseCardFilter';
import { usualFilter } from '../records/filter';
import { PaymentList, TopUpList, UpkeepList } from '../records/lists';
import { PAYMENT_STATES, PAYMENT_TYPES, TOP_UP_CHOICES } from '../records/recordTexts';

type Tab = 'payments' | 'upkeep';

function usePaymentFilter(cardNo: string) {
  const [filter, setFilter] = useDatedFilter(usualFilter, `payments of ${cardNo}`);
  const change = async () => {
    const [types, states] = [PAYMENT_TYPES, PAYMENT_STATES];
    const chosen = await chooseCardFilter({ present: filter, types, states });
    if (chosen) setFilter(chosen);
  };
  return { filter, change };
}

/** All top-ups, until the user wants fewer. */
function useTopUpFilter(name: string) {
  const [{ isWanted, ...filter }, setFilter] = useDatedFilter(
    () => ({ ...usualFilter(), isWanted: false }),
    name,
  );
  const change = async () => {
    const chosen = await chooseCardFilter({ present: filter, states: TOP_UP_CHOICES });
    if (chosen) setFilter({ ...chosen, isWanted: true });
  };
  return { filter: isWanted ? filter : null, change };
}

/** All that was paid with a card, and all that was put onto it or paid for it. */
export function CardRecordsScreen({
  cardNo,
  showRecharge,
}: PageArguments<'/zIzavRecordListScreen'>) {
  const t = useText();
  const [tab, setTab] = useState<Tab>(showRecharge ? 'upkeep' : 'payments');
  const filters = {
    payments: usePaymentFilter(cardNo),
    upkeep: useTopUpFilter(`upkeep of ${cardNo}`),
  };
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
          { value: 'upkeep', label: t('assets_managementRechargeRecords') },
        ]}
        value={tab}
        onChange={setTab}
      >
        <TabBar />
        <TabPages<Tab>>
          {(shown) =>
            shown === 'payments' ? (
              <PaymentList cardNo={cardNo} filter={filters.payments.filter} />
            ) : (
              <UpkeepList cardNo={cardNo} filter={filters.upkeep.filter} />
            )
          }
        </TabPages>
      </Tabs>
    </PageFrame>
  );
}

/** All top-ups of a card, each with its fee. */
export function TopUpRecordsScreen({ cardNo }: PageArguments<'/zIzavRechargeRecordsListScreen'>) {
  const t = useText();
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
