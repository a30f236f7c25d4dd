import { useRef } from 'react';
import { loadReactQuery } from '@/net/http';
import { useIsSignedIn } from '@/session';
import { loadAllTexts } from '@/texts';
import { lazyComponent } from '@/ui-kit/lazyComponent';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { AssetCard } from '../account/AssetCard';
import { SignInCard } from '../account/SignInCard';
import { HomeBar } from '../bar/HomeBar';
import { CampaignPlaceholder } from '../campaign/CampaignPlaceholder';
import { BannerCoins } from '../coins/BannerCoins';
import { loadBannerCoins } from '../coins/loadBannerCoins';
import { QuickEntryRowSkeleton } from '../entries/QuickEntryRowSkeleton';
import { waitForFirstPrice } from '../waitForFirstPrice';
import type { QueriesHandle } from './DeferredHomeContent';

const QuickEntryRow = lazyComponent(
  async () => {
    await waitForFirstPrice();
    const [module] = await Promise.all([import('../entries/QuickEntryRow'), loadReactQuery()]);
    return module.QuickEntryRow;
  },
  <div className="mt-6">
    <QuickEntryRowSkeleton />
  </div>,
);

/** Loads the code for the lower part of the page, after the first prices are displayed. */
async function loadSecondPart() {
  await waitForFirstPrice();
  const [module] = await Promise.all([import('./deferredParts'), loadReactQuery(), loadAllTexts()]);
  return module;
}

const CampaignSlot = lazyComponent(
  async () => (await loadSecondPart()).CampaignSlot,
  <CampaignPlaceholder />,
);
const DeferredHomeContent = lazyComponent(async () => (await loadSecondPart()).DeferredHomeContent);

/** First page of the app: balance or invitation to sign in, shortcuts, prices and announcements. */
function HomeTab() {
  const isSignedIn = useIsSignedIn();
  const queries = useRef<QueriesHandle>(null);
  const reload = async () => {
    // The result of `loadBannerCoins` is ignored, because `BannerCoins` shows its own errors.
    const [isLoaded] = await Promise.all([queries.current?.reload(), loadBannerCoins()]);
    return isLoaded !== false;
  };
  return (
    <PageFrame padding="none" scroll={false}>
      <HomeBar />
      <PullToRefresh onRefresh={reload}>
        <div className="pt-3">{isSignedIn ? <AssetCard /> : <SignInCard />}</div>
        <QuickEntryRow />
        {isSignedIn && <CampaignSlot />}
        <BannerCoins />
        {!isSignedIn && <CampaignSlot />}
        <DeferredHomeContent handle={queries} />
      </PullToRefresh>
    </PageFrame>
  );
}

/** Requests the first prices before anything is rendered. */
export function loadHomeTab() {
  void loadBannerCoins();
  return HomeTab;
}
