import { useQueryClient } from '@tanstack/react-query';
import { type ComponentType, Suspense, useEffect } from 'react';
import { reloadAccountFeatures, useAccountFeatures } from '@/data/assets/accountFeatures';
import { lazyPart, type AssetsTab as Tab } from '@/navigation';
import { useText } from '@/texts';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { assetsTabPages } from '@/views/assets';
import { CardTabLabel } from '@/views/cards';
import { FuturesPage } from '../futures/FuturesPage';
import { OverviewPage } from '../overview/OverviewPage';
import { SpotPage } from '../spot/SpotPage';
import { selectAssetsTab } from '../tabs/selectedAssetsTab';
import { useAssetsTabs } from '../tabs/useAssetsTabs';
import { useEarnAnnouncement } from '../tabs/useEarnAnnouncement';

/** Overview of the user's assets, and a tab page for each account. */
export function AssetsTab() {
  const t = useText();
  const client = useQueryClient();
  const { tabs, tab } = useAssetsTabs();
  // Reload the list of available accounts whenever the page opens or the user switches the tab
  // page.
  // biome-ignore lint/correctness/useExhaustiveDependencies: another tab page must cause a reload
  useEffect(() => reloadAccountFeatures(client), [client, tab]);
  useEarnAnnouncement(useAccountFeatures().earn === true);
  return (
    <PageFrame padding="none" scroll={false}>
      <Tabs
        tabs={tabs.map(({ value, label }) => ({
          value,
          label: value === 'cards' ? <CardTabLabel /> : t(label),
        }))}
        value={tab}
        onChange={selectAssetsTab}
      >
        <TabBar kind="text" />
        <TabPages<Tab>>{(pageTab) => <AccountPage tab={pageTab} />}</TabPages>
      </Tabs>
    </PageFrame>
  );
}

function AccountPage({ tab }: { readonly tab: Tab }) {
  switch (tab) {
    case 'overview':
      return <OverviewPage />;
    case 'spot':
      return <SpotPage />;
    case 'futures':
      return <FuturesPage />;
    default: {
      const Page = pageOfOtherFeature(tab);
      return (
        <Suspense>
          <Page />
        </Suspense>
      );
    }
  }
}

const loadedPages = new Map<Tab, ComponentType>();

/**
 * Returns a tab page that belongs to another feature. Its code is loaded when it is first
 * displayed.
 */
function pageOfOtherFeature(tab: Tab): ComponentType {
  const load = assetsTabPages()[tab];
  const page = loadedPages.get(tab) ?? lazyPart(async () => (await load?.()) ?? EmptyPage);
  loadedPages.set(tab, page);
  return page;
}

const EmptyPage = () => null;
