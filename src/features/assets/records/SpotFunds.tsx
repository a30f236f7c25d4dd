import { Funnel } from 'lucide-react';
import { useState } from 'react';
import {
  FUND_KIND_FILTERS,
  type FundKindFilter,
  type FundRecordFilter,
  fundKindLabel,
  fundRecordId,
  fundRecordList,
  usualFundFilter,
} from '@/data/fundRecords';
import { usePagedList } from '@/data/paging';
import { useText } from '@/texts';
import { NavigationBarAction } from '@/ui-kit/NavigationBar/NavigationBarAction';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { RecordFrame } from '@/views/records';
import { chooseRecordFilter, TransactionRow, TransactionSkeleton } from '@/views/transactions';
import { transactionOf } from './fundDetails';
import { useFundActions } from './useFundActions';

/** All that has moved the spot account, a tab for each kind. */
export function SpotFunds() {
  const t = useText();
  const [kind, setKind] = useState<FundKindFilter>('all');
  const [filter, setFilter] = useState(() => ({ ...usualFundFilter(), coin: 'USDT' }));
  const changeFilter = async () => {
    const chosen = await chooseRecordFilter({ present: filter, coinsOf: 'spot' });
    if (chosen) setFilter({ ...chosen, kind: 'all' });
  };
  return (
    <RecordFrame
      trailing={
        <NavigationBarAction icon={Funnel} label={t('assets_select')} onClick={changeFilter} />
      }
    >
      <Tabs
        tabs={FUND_KIND_FILTERS.map((value) => ({ value, label: t(fundKindLabel(value)) }))}
        value={kind}
        onChange={setKind}
      >
        <TabBar kind="pill" size="mini" />
        <TabPages<FundKindFilter>>
          {(shown) => <FundList filter={{ ...filter, kind: shown }} />}
        </TabPages>
      </Tabs>
    </RecordFrame>
  );
}

function FundList({ filter }: { readonly filter: FundRecordFilter }) {
  const { openerOf, actionOf } = useFundActions();
  return (
    <PagedRefreshList
      {...usePagedList(fundRecordList(filter))}
      idOf={fundRecordId}
      rowHeight={92}
      loading={<TransactionSkeleton />}
      renderItem={(record) => (
        <TransactionRow
          {...transactionOf(record)}
          action={actionOf(record)}
          onClick={openerOf(record)}
        />
      )}
    />
  );
}
