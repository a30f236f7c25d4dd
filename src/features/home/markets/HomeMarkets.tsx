import { SlidersHorizontal } from 'lucide-react';
import { useState } from 'react';
import {
  findSelectedTab,
  type MarketTab,
  toHomeListConfig,
  toTabOptions,
  useMarketTabs,
} from '@/data/markets/tabs';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { SearchLink } from '@/ui-kit/SearchField/SearchField';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { chooseRowIcons } from '@/views/markets';
import { HomeMarketList } from './HomeMarketList';

const ROWS = 10;

/** Market lists, in the tabs that the exchange has configured for the home page. */
export function HomeMarkets() {
  const t = useText();
  const { data, failureReason, refetch } = useMarketTabs('home');
  return (
    <section aria-label={t('launch_market')} className="mt-6">
      <div className="flex items-center gap-4 px-4">
        <h2 className="font-semibold text-18">{t('launch_market')}</h2>
        <SearchLink onClick={() => push('/searchScreen')} />
        <IconButton
          icon={SlidersHorizontal}
          label={t('market_logoSetting')}
          onClick={chooseRowIcons}
          className="-me-1.5"
        />
      </div>
      <LoadState
        of={{ data, error: failureReason, refetch }}
        loading={<RowListSkeleton rows={ROWS} />}
        empty={<EmptyState className="py-10" />}
      >
        {(tabs) => <MarketPages tabs={tabs} />}
      </LoadState>
    </section>
  );
}

function MarketPages({ tabs }: { readonly tabs: readonly MarketTab[] }) {
  const [selectedId, setSelectedId] = useState<number>();
  return (
    <Tabs
      tabs={toTabOptions(tabs)}
      value={String(findSelectedTab(tabs, selectedId)?.id)}
      onChange={(id) => setSelectedId(Number(id))}
    >
      <div className="sticky top-0 z-1 mt-2 bg-page">
        <TabBar size="small" className="px-4" />
      </div>
      <TabPages>
        {(id) => {
          const tab = tabs.find((candidate) => String(candidate.id) === id);
          return tab && <MarketPage tab={tab} />;
        }}
      </TabPages>
    </Tabs>
  );
}

/** The tab's list, or a second row of tabs if the tab has several lists. */
function MarketPage({ tab }: { readonly tab: MarketTab }) {
  const [selectedId, setSelectedId] = useState<number>();
  const child = findSelectedTab(tab.children, selectedId);
  return (
    <>
      {child && (
        <TabRow
          kind="pill"
          size="mini"
          tabs={toTabOptions(tab.children)}
          value={String(child.id)}
          onChange={(id) => setSelectedId(Number(id))}
          className="px-4 pt-2"
        />
      )}
      <HomeMarketList key={child?.id} list={toHomeListConfig(tab, child)} />
    </>
  );
}
