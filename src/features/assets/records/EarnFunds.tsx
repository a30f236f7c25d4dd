import { Funnel } from 'lucide-react';
import { useState } from 'react';
import { usePagedList } from '@/data/paging';
import { lastMonths } from '@/lib/dates';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { NavigationBarAction } from '@/ui-kit/NavigationBar/NavigationBarAction';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { RecordFrame } from '@/views/records';
import { chooseRecordFilter, TransactionRow, TransactionSkeleton } from '@/views/transactions';
import {
  EARN_KINDS,
  type EarnFilter,
  type EarnKind,
  earnDetails,
  earnKindLabel,
  earnTransaction,
  earnTransactionList,
} from './earnTransactions';

/** All that has moved the earn account, a tab for each kind. */
export function EarnFunds() {
  const t = useText();
  const [kind, setKind] = useState<EarnKind>('all');
  const [filter, setFilter] = useState(() => ({ ...lastMonths(1), coin: '', kind: '' }));
  const changeFilter = async () => {
    const chosen = await chooseRecordFilter({ present: filter, coinsOf: 'earn' });
    if (chosen) setFilter(chosen);
  };
  return (
    <RecordFrame
      trailing={
        <NavigationBarAction icon={Funnel} label={t('assets_select')} onClick={changeFilter} />
      }
    >
      <Tabs
        tabs={EARN_KINDS.map((value) => ({ value, label: t(earnKindLabel(value)) }))}
        value={kind}
        onChange={setKind}
      >
        <TabBar kind="pill" size="mini" />
        <TabPages<EarnKind>>{(shown) => <FundList filter={{ ...filter, kind: shown }} />}</TabPages>
      </Tabs>
    </RecordFrame>
  );
}

const FundList = ({ filter }: { readonly filter: EarnFilter }) => (
  <PagedRefreshList
    {...usePagedList(earnTransactionList(filter))}
    idOf={({ id }) => id}
    rowHeight={92}
    loading={<TransactionSkeleton />}
    renderItem={(sent) => (
      <TransactionRow
        {...earnTransaction(sent)}
        onClick={() => push('/assetsTransactionDetail', { details: earnDetails(sent) })}
      />
    )}
  />
);
