/*
 * Lays out the market screen: a search bar with a button for the look, and the tabs below. The
 * header stays in place whatever the state of the tabs, so search is available while they load or
 * after they fail.
 */
import { SlidersHorizontal } from 'lucide-react';
import { useMarketTabs } from '@/data/marketTabs';
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { FailedState } from '@/ui-kit/EmptyState/FailedState';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { SearchBar } from '@/views/market';
import { chooseLook } from '../components/chooseLook';
import { MarketTabs } from '../components/MarketTabs';
import type { MarketRequest } from '../places';

/** Every market, on the tabs that the exchange has set up. */
export function MarketTab({ request }: { readonly request: MarketRequest | null }) {
  const t = useText();
  const { data: tabs, failureReason, refetch } = useMarketTabs();
  // At most one of the four bodies below is shown. Tabs that are present win over a failure, so a
  // failed reload does not hide them. An empty array is truthy, so it leads to the empty state and
  // not to the skeleton.
  return (
    <PageFrame padding="none" scroll={false}>
      <h1 className="sr-only">{t('launch_market')}</h1>
      <div className="flex items-center gap-2 px-4 pt-2 pb-1">
        <SearchBar />
        <IconButton
          icon={SlidersHorizontal}
          label={t('market_logoSetting')}
          onClick={chooseLook}
          className="-me-1.5"
        />
      </div>
      {!tabs && !failureReason && <RowListSkeleton />}
      {!tabs && failureReason && <FailedState onRetry={refetch} className="py-20" />}
      {tabs?.length === 0 && <EmptyState className="py-20" />}
      {tabs && tabs.length > 0 && <MarketTabs tabs={tabs} request={request} />}
    </PageFrame>
  );
}
