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
import { selectAssetsTab } from '../tabs/chosenTab';
import { useAssetsTabs } from '../tabs/useAssetsTabs';
import { useEarnNews } from '../tabs/useEarnNews';

/** All that the user has: together, and account by account. */
export function AssetsTab() {
  const t = useText();
  const client = useQueryClient();
  const { tabs, tab } = useAssetsTabs();
  // Which accounts there are is asked anew whenever this appears or another one is shown.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the tab is the reason to ask
  useEffect(() => reloadAccountFeatures(client), [client, tab]);
  useEarnNews(useAccountFeatures().earn === true);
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
        <TabPages<Tab>>{(shown) => <AccountPage tab={shown} />}</TabPages>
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
      const Page = otherPage(tab);
      return (
        <Suspense>
          <Page />
        </Suspense>
      );
    }
  }
}

const others = new Map<Tab, ComponentType>();

/** The page of another feature, loaded when it is first shown. */
function otherPage(tab: Tab): ComponentType {
  const load = assetsTabPages()[tab];
  const page = others.get(tab) ?? lazyPart(async () => (await load?.()) ?? Nothing);
  others.set(tab, page);
  return page;
}

const Nothing = () => null;
