import { useRef } from 'react';
import { loadQueries } from '@/net/http';
import { useIsSignedIn } from '@/session';
import { loadAllTexts } from '@/texts';
import { lazyExtra } from '@/ui-kit/lazyExtra';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { AssetCard } from '../account/AssetCard';
import { SignInCard } from '../account/SignInCard';
import { HomeBar } from '../bar/HomeBar';
import { CampaignPlaceholder } from '../campaign/CampaignPlaceholder';
import { BannerCoins } from '../coins/BannerCoins';
import { loadBannerCoins } from '../coins/loadBannerCoins';
import { EntryRowSkeleton } from '../entries/EntryRowSkeleton';
import { whenPriceShown } from '../whenPriceShown';
import type { QueriesHandle } from './HomeRest';

const EntryRow = lazyExtra(
  async () => {
    await whenPriceShown();
    const [part] = await Promise.all([import('../entries/EntryRow'), loadQueries()]);
    return part.EntryRow;
  },
  <div className="mt-6">
    <EntryRowSkeleton />
  </div>,
);

/** What stands below the first prices comes once they are there. */
async function loadSecondPart() {
  await whenPriceShown();
  const [part] = await Promise.all([import('./secondPart'), loadQueries(), loadAllTexts()]);
  return part;
}

const CampaignSlot = lazyExtra(
  async () => (await loadSecondPart()).CampaignSlot,
  <CampaignPlaceholder />,
);
const HomeRest = lazyExtra(async () => (await loadSecondPart()).HomeRest);

/** The first thing that anybody sees: their money or how to begin, prices, and ways to everything. */
function HomeTab() {
  const isSignedIn = useIsSignedIn();
  const queries = useRef<QueriesHandle>(null);
  const reload = async () => {
    // Coins that didn't come say so themselves.
    const [isLoaded] = await Promise.all([queries.current?.reload(), loadBannerCoins()]);
    return isLoaded !== false;
  };
  return (
    <PageFrame padding="none" scroll={false}>
      <HomeBar />
      <PullToRefresh onRefresh={reload}>
        <div className="pt-3">{isSignedIn ? <AssetCard /> : <SignInCard />}</div>
        <EntryRow />
        {isSignedIn && <CampaignSlot />}
        <BannerCoins />
        {!isSignedIn && <CampaignSlot />}
        <HomeRest handle={queries} />
      </PullToRefresh>
    </PageFrame>
  );
}

/** What it shows first is on its way before anything is drawn. */
export function openHomeTab() {
  void loadBannerCoins();
  return HomeTab;
}
