import { Funnel } from 'lucide-react';
import { useState } from 'react';
import {
  FUTURES_FUND_KINDS,
  type FuturesFundFilter,
  type FuturesFundKind,
  futuresFundLabel,
  futuresFundList,
  usualFuturesFundFilter,
} from '@/data/futuresRecords';
import { usePagedList } from '@/data/paging';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { NavigationBarAction } from '@/ui-kit/NavigationBar/NavigationBarAction';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { RecordFrame } from '@/views/records';
import { chooseRecordFilter, TransactionRow, TransactionSkeleton } from '@/views/transactions';
import { futuresDetails, futuresTransaction } from './futuresTransactions';

/** All that has moved the futures account, a tab for each kind. */
export function FuturesFunds() {
  const t = useText();
  const [kind, setKind] = useState<FuturesFundKind>('all');
  const [filter, setFilter] = useState(usualFuturesFundFilter);
  const changeFilter = async () => {
    const chosen = await chooseRecordFilter({ present: filter, coinsOf: 'futures' });
    if (chosen) setFilter({ ...chosen, kind: 'all' });
  };
  return (
    <RecordFrame
      trailing={
        <NavigationBarAction icon={Funnel} label={t('assets_select')} onClick={changeFilter} />
      }
    >
      <Tabs
        tabs={FUTURES_FUND_KINDS.map((value) => ({ value, label: t(futuresFundLabel(value)) }))}
        value={kind}
        onChange={setKind}
      >
        <TabBar kind="pill" size="mini" />
        <TabPages<FuturesFundKind>>
          {(shown) => <FundList filter={{ ...filter, kind: shown }} />}
        </TabPages>
      </Tabs>
    </RecordFrame>
  );
}

function FundList({ filter }: { readonly filter: FuturesFundFilter }) {
  return (
    <PagedRefreshList
      {...usePagedList(futuresFundList(filter))}
      idOf={({ id }) => id}
      rowHeight={92}
      loading={<TransactionSkeleton />}
      renderItem={(fund) => {
        const transaction = futuresTransaction(fund, filter.coin);
        return (
          <TransactionRow
            {...transaction}
            onClick={() =>
              push('/assetsTransactionDetail', { details: futuresDetails(transaction) })
            }
          />
        );
      }}
    />
  );
}
