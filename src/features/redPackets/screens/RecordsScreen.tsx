/*
 * Shows the user's received and sent packets on two tabs, with the number of records in each tab's
 * label. The filter for sent packets is kept in the screen and not in the list, because the count
 * on the tab needs it too. Both build the same query from it, so the count follows the filter. The
 * tabs' lists load further pages through `useLivePagedList` and render each record as a card.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { coinLabel } from '@/data/assets/display';
import { useLivePagedList, usePagedTotal } from '@/data/paging';
import { useText } from '@/texts';
import { DropdownSelector } from '@/ui-kit/DropdownSelector/DropdownSelector';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PagedRefreshList } from '@/ui-kit/PagedRefreshList/PagedRefreshList';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import {
  packetCoinsQuery,
  receivedPacketsQuery,
  type SentFilter,
  sentPacketsQuery,
} from '../queries';
import { ReceivedCard } from '../records/ReceivedCard';
import { SentCard } from '../records/SentCard';

type RecordTab = 'received' | 'sent';

/**
 * An empty coin and kind 0 both mean no restriction, and neither is sent to the exchange.
 */
const NO_FILTER: SentFilter = { coin: '', kind: 0 };

/** Lists the packets that the user has received and sent. */
export function RecordsScreen({ initialIndex = 0 }: { initialIndex?: number }) {
  const t = useText();
  // `initialIndex` counts only when the screen opens: 0 selects the received tab, anything above
  // it the sent one. Later changes come from the user.
  const [tab, setTab] = useState<RecordTab>(initialIndex > 0 ? 'sent' : 'received');
  const [filter, setFilter] = useState(NO_FILTER);
  // Both totals are read whichever tab is open, so both labels can show a number. Until a total is
  // known, the label shows `--`.
  const counts = {
    received: usePagedTotal(receivedPacketsQuery),
    sent: usePagedTotal(sentPacketsQuery(filter)),
  };
  return (
    <PageFrame
      bar={<NavigationBar title={t('home_redpackRecordsTitle')} />}
      padding="none"
      scroll={false}
    >
      <Tabs
        tabs={[
          {
            value: 'received',
            label: t('home_redpackReceivedRecordsTab', { count: counts.received ?? '--' }),
          },
          {
            value: 'sent',
            label: t('home_redpackSentRecordsTab', { count: counts.sent ?? '--' }),
          },
        ]}
        value={tab}
        onChange={setTab}
      >
        <TabBar fill size="small" />
        <TabPages<RecordTab>>
          {(page) =>
            page === 'sent' ? <SentList filter={filter} onFilter={setFilter} /> : <ReceivedList />
          }
        </TabPages>
      </Tabs>
    </PageFrame>
  );
}

const NoRecords = () => <EmptyState text={useText()('home_redpackEmpty')} className="py-16" />;

function ReceivedList() {
  return (
    <PagedRefreshList
      {...useLivePagedList(receivedPacketsQuery)}
      rowHeight={168}
      loading={<CardListSkeleton />}
      empty={<NoRecords />}
      renderItem={(packet) => <ReceivedCard packet={packet} />}
    />
  );
}

interface SentListProps {
  readonly filter: SentFilter;
  readonly onFilter: (filter: SentFilter) => void;
}

function SentList({ filter, onFilter }: SentListProps) {
  const t = useText();
  const sent = useLivePagedList(sentPacketsQuery(filter));
  const { data: coins = [] } = useQuery(packetCoinsQuery);
  // The coins of the loaded records are added to those that can be sent now, so that old packets
  // of a coin no longer on offer can still be filtered.
  const names = [...coins, ...sent.items].map(({ coinSymbol }) => coinSymbol.trim());
  // The empty entry comes first and stands for all coins. The selected coin is always included, so
  // `indexOf` finds it even if the filtered list is empty or the coins haven't loaded. With BTC
  // selected and the names USDT, BTC and USDT, the result is '', BTC, USDT.
  const coinOptions = ['', ...new Set([filter.coin, ...names].filter(Boolean))];
  // For the kind, the position in the options is itself the value that goes to the exchange as
  // `packetType`: 0 for all, 1 for lucky, 2 for normal. Reordering these options would change what
  // is requested. For the coin, the position is only an index into `coinOptions`, which is why the
  // labels are mapped from that array in the same order.
  return (
    <PagedRefreshList
      {...sent}
      header={
        <div className="flex gap-5 px-4 py-3">
          <DropdownSelector
            title={t('home_redpackSelectCoinTitle')}
            placeholder={t('assets_redpackAllCoins')}
            options={coinOptions.map((coin) => coinLabel(coin) || t('common_all'))}
            selected={coinOptions.indexOf(filter.coin)}
            onSelect={(index) => onFilter({ ...filter, coin: coinOptions[index] ?? '' })}
          />
          <DropdownSelector
            title={t('assets_redpackPacketTypeFilter')}
            placeholder={t('assets_redpackPacketTypeFilter')}
            options={[t('common_all'), t('home_redpackLuckyType'), t('home_redpackNormalType')]}
            selected={filter.kind}
            onSelect={(kind) => onFilter({ ...filter, kind })}
          />
        </div>
      }
      rowHeight={320}
      loading={<CardListSkeleton />}
      empty={<NoRecords />}
      renderItem={(packet) => <SentCard packet={packet} />}
    />
  );
}
