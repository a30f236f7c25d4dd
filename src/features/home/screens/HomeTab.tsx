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
import { loadBannerCoins } from '../coins/bannerCoins';
import { EntryRowSkeleton } from '../entries/EntryRowSkeleton';
import { whenPriceShown } from '../whenPriceShown';
import type { QueriesHandle } from './HomeRest';
import '../entries/entryRow.css';

const EntryRow = lazyExtra(
  async () => {
    await loadQueries();
    return (await import('../entries/EntryRow')).EntryRow;
  },
  <div className="mt-6">
    <EntryRowSkeleton />
  </div>,
);

/** What comes once the first prices are there. */
const loadSecondPart = () =>
  whenPriceShown().then(() => Promise.all([loadQueries(), loadAllTexts()]));

const CampaignSlot = lazyExtra(
  async () => {
    await loadSecondPart();
    return (await import('../campaign/CampaignSlot')).CampaignSlot;
  },
  <CampaignPlaceholder />,
);

const HomeRest = lazyExtra(async () => {
  await loadSecondPart();
  return (await import('./HomeRest')).HomeRest;
});

/** The first thing that anybody sees: their money or how to begin, prices, and ways to everything. */
export function HomeTab() {
  const isSignedIn = useIsSignedIn();
  const queries = useRef<QueriesHandle>(null);
  const reload = async () => {
    const areLoaded = await Promise.all([loadBannerCoins(), queries.current?.reload()]);
    return areLoaded.every((isLoaded) => isLoaded !== false);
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
