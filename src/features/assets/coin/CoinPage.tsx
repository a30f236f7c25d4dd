import type { ReactNode } from 'react';
import type { PagedList } from '@/data/paging';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PagedItems } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { TransactionSkeleton } from '@/views/transactions';
import { CoinTitle } from './CoinTitle';
import { RecordsHeader } from './RecordsHeader';
import { useLiveCoin } from './useLiveCoin';

interface CoinPageProps<Item> {
  readonly coin: string;
  readonly footer: ReactNode;
  /** What there is of the coin, above all that has moved it. */
  readonly children: ReactNode;
  readonly records: PagedList<Item>;
  readonly onFilter: () => void;
  readonly idOf: (item: Item) => string | number;
  readonly renderItem: (item: Item) => ReactNode;
}

/** One coin of an account. It stays up to date, and is drawn down to be loaded anew. */
export function CoinPage<Item>(props: CoinPageProps<Item>) {
  const { coin, footer, children, records, onFilter, idOf, renderItem } = props;
  const reload = useLiveCoin();
  const refresh = async () => {
    const [isDone] = await Promise.all([records.refresh(), reload()]);
    return isDone;
  };
  return (
    <PageFrame
      padding="none"
      scroll={false}
      bar={<NavigationBar title={<CoinTitle coin={coin} />} />}
      footer={footer}
    >
      <PullToRefresh onRefresh={refresh}>
        {children}
        <RecordsHeader onFilter={onFilter} />
        <PagedItems
          {...records}
          idOf={idOf}
          rowHeight={92}
          loading={<TransactionSkeleton />}
          empty={<EmptyState className="py-12" />}
          renderItem={renderItem}
        />
      </PullToRefresh>
    </PageFrame>
  );
}
