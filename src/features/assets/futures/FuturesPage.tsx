import { ChartCandlestick } from 'lucide-react';
import { useState } from 'react';
import {
  type AccountTotals,
  type FuturesAssets,
  useAccountTotals,
  useFuturesAssets,
  useLiveBalances,
} from '@/data/assets/accounts';
import { useFuturesPositions, useLiveFuturesAccount } from '@/data/futures/account';
import { dispatchDeepLink } from '@/navigation';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { StickyTabBar } from '@/ui-kit/Tabs/StickyTabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { AccountButtonRow, AccountHeader } from '@/views/assets';
import { AccountSkeleton } from '../account/skeletons';
import { TodayGain } from '../account/TodayGain';
import { useAccountActions } from '../account/useAccountActions';
import { MarginCoinList } from './MarginCoinList';
import { PositionList } from './PositionList';
import { TrialFunds } from './TrialFunds';

/** Futures account: positions, coins and trial funds. */
export function FuturesPage() {
  useLiveFuturesAccount();
  useLiveBalances('total');
  const { data: totals } = useAccountTotals();
  return (
    <PullToRefresh onRefresh={useReloadVisibleData()}>
      <LoadState of={useFuturesAssets()} loading={<AccountSkeleton />}>
        {(assets) => <Account assets={assets} totals={totals} />}
      </LoadState>
    </PullToRefresh>
  );
}

type FuturesTab = 'positions' | 'assets' | 'trial';

interface AccountProps {
  readonly assets: FuturesAssets;
  /** Loaded separately from `assets`. Undefined until then. */
  readonly totals: AccountTotals | undefined;
}

function Account({ assets, totals }: AccountProps) {
  const t = useText();
  const { transferTo, recordsOf } = useAccountActions();
  const positions = useFuturesPositions();
  const [selectedTab, setSelectedTab] = useState<FuturesTab | null>(null);
  // Start with the positions if there are any. When the last one is closed, the tab page stays the
  // same.
  if (selectedTab === null && positions)
    setSelectedTab(positions.length > 0 ? 'positions' : 'assets');
  return (
    <>
      <AccountHeader
        title={t('assets_futuresValuation')}
        usdt={totals?.futuresBalanceUsdt}
        btc={totals?.futuresBalance}
      >
        <TodayGain
          account="futures"
          profit={assets.todayProfitLoss}
          rate={assets.todayProfitLossRate}
        />
      </AccountHeader>
      <AccountButtonRow
        actions={[
          {
            icon: ChartCandlestick,
            label: t('assets_trade'),
            onClick: () => dispatchDeepLink('main/futures'),
          },
          transferTo('futures'),
          recordsOf('futures'),
        ]}
      />
      <Tabs
        tabs={[
          { value: 'positions', label: t('assets_tabPositions') },
          { value: 'assets', label: t('assets_tabAssets') },
          { value: 'trial', label: t('trade_futuresTrialAmount') },
        ]}
        value={selectedTab ?? 'assets'}
        onChange={setSelectedTab}
      >
        <StickyTabBar />
        <TabPages<FuturesTab>>
          {(tab) => {
            if (tab === 'positions') return <PositionList />;
            return tab === 'assets' ? (
              <MarginCoinList accounts={assets.accountList} />
            ) : (
              <TrialFunds />
            );
          }}
        </TabPages>
      </Tabs>
    </>
  );
}
