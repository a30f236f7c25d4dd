/*
 * Lays out the page of a single coin: title, balance, a sticky records header and the paged
 * records, with a footer of actions. The balance and the rows come from the caller, so different
 * accounts can share the page. `useLiveCoin` refetches the coin's queries on a timer, and its
 * returned function joins the records' own refresh when the user pulls the page down.
 */
import { type Query, useQueryClient } from '@tanstack/react-query';
import { Funnel } from 'lucide-react';
import type { ReactNode } from 'react';
import { useCoin } from '@/data/markets';
import type { PagedList } from '@/data/paging';
import { retryInBackground } from '@/net/http';
import { useText } from '@/texts';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { useIntervalTask } from '@/ui-kit/hooks/useIntervalTask';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PagedItems } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { TransactionSkeleton } from '@/views/records';
import { coinQueryFilters } from './coinQueries';

interface CoinPageProps<Item> {
  readonly coin: string;
  readonly footer: ReactNode;
  /** Balance of the coin, displayed above its records. */
  readonly children: ReactNode;
  /**
   * Spread into `PagedItems` and also refreshed by a pull.
   */
  readonly records: PagedList<Item>;
  readonly onFilter: () => void;
  readonly renderItem: (item: Item) => ReactNode;
}

/** Page for one coin of an account. Reloads regularly, and when the user pulls it down. */
export function CoinPage<Item>(props: CoinPageProps<Item>) {
  const { coin, footer, children, records, onFilter, renderItem } = props;
  const reload = useLiveCoin();
  const refresh = async () => {
    // Both run at the same time and the pull ends when both have settled. Only the outcome for the
    // records is reported back.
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
          rowHeight={92}
          loading={<TransactionSkeleton />}
          empty={<EmptyState className="py-12" />}
          renderItem={renderItem}
        />
      </PullToRefresh>
    </PageFrame>
  );
}

function CoinTitle({ coin }: { readonly coin: string }) {
  // `||` rather than `??` below, so an empty `showName` also falls back to the coin's code.
  const info = useCoin(coin);
  return (
    <h1 className="flex min-w-0 items-center gap-1.5 font-bold text-18">
      <CoinIcon coin={coin} source={info?.icon} size={20} />
      <span className="truncate">{info?.showName || coin}</span>
    </h1>
  );
}

function RecordsHeader({ onFilter }: { readonly onFilter: () => void }) {
  const t = useText();
  return (
    <div className="sticky top-0 z-10 flex min-h-12 items-center justify-between bg-page px-4">
      <h2 className="font-bold text-16">{t('assets_spotRecords')}</h2>
      <IconButton icon={Funnel} label={t('assets_select')} onClick={onFilter} className="-me-1.5" />
    </div>
  );
}

const RELOAD_SECONDS = 3;

/** Queries without data are left out, as `retryInBackground` repeats them. */
const loadedQueryFilters = {
  ...coinQueryFilters,
  type: 'active',
  // Data kept from an earlier success counts as loaded, even if the latest refetch failed.
  predicate: (query: Query) => query.state.data !== undefined,
} as const;

/**
 * Reloads the coin's amounts every few seconds while the page is visible. Returns a function that
 * reloads them immediately.
 */
function useLiveCoin() {
  const client = useQueryClient();
  const reload = () => {
    // The two calls divide the queries between them: this one covers those that have no data yet,
    // the next one those that do.
    retryInBackground(client, coinQueryFilters);
    // `cancelRefetch: false` lets a running request finish. With a tick every 3 seconds, a
    // response that takes 4 would otherwise be cancelled each time and never arrive.
    void client.refetchQueries(loadedQueryFilters, { cancelRefetch: false });
  };
  useIntervalTask(RELOAD_SECONDS, reload, { waitsFirst: true });
  // Unlike the timer, this marks the matching queries as stale, and its promise lets the caller
  // wait for the refetch.
  return () => client.invalidateQueries(coinQueryFilters);
}
