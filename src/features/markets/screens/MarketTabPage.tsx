/*
 * Loads the configured tabs and hands them to `MarketTabs`, together with the list that another
 * page may have requested. Search and the icon settings are outside `LoadState`, so they can be
 * used while the tabs are loading or can't be loaded. A request that arrives before the tabs isn't
 * lost: `MarketTabs` applies it when it first renders.
 */
import { SlidersHorizontal } from 'lucide-react';
import { useMarketTabs } from '@/data/markets/tabs';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { ReloadButton } from '@/ui-kit/LoadState/ReloadButton';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { SearchLink } from '@/ui-kit/SearchField/SearchField';
import { RowListSkeleton } from '@/ui-kit/Skeleton/RowListSkeleton';
import { chooseRowIcons } from '@/views/markets';
import { MarketTabs } from '../lists/MarketTabs';
import type { MarketListRequest } from '../selectedTabs';

/** Market lists, in the tabs that the exchange has configured. */
export function MarketTabPage({ request }: { readonly request: MarketListRequest | null }) {
  const t = useText();
  // `refetch` also goes to the button of the empty state, so that an empty list of tabs can be
  // requested again without leaving the page.
  const { data, failureReason, refetch } = useMarketTabs();
  return (
    <PageFrame padding="none" scroll={false}>
      <div className="flex items-center gap-2 px-4 pt-2 pb-1">
        <SearchLink onClick={() => push('/searchScreen')} />
        <IconButton
          icon={SlidersHorizontal}
          label={t('market_logoSetting')}
          onClick={chooseRowIcons}
          className="-me-1.5"
        />
      </div>
      {/* Uses `failureReason`, because the query retries endlessly: `error` would never be set. */}
      <LoadState
        of={{ data, error: failureReason, refetch }}
        loading={<RowListSkeleton />}
        empty={<EmptyState className="py-20" action={<ReloadButton onReload={refetch} />} />}
      >
        {(tabs) => <MarketTabs tabs={tabs} request={request} />}
      </LoadState>
    </PageFrame>
  );
}
