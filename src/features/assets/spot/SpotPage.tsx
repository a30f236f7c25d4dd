import { useState } from 'react';
import { type SpotAccount, useLiveBalances, useSpotBalances } from '@/data/assets/accounts';
import { useReloadShown } from '@/net/http';
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { AccountHeader, ActionRow } from '@/views/assets';
import { AccountSkeleton } from '../account/skeletons';
import { TodayGain } from '../account/TodayGain';
import { useAccountActions } from '../account/useAccountActions';
import { CoinBar } from './CoinBar';
import { CoinRow } from './CoinRow';
import { type CoinFilter, spotCoins } from './spotCoins';

/** The spot account and the coins in it. */
export function SpotPage() {
  useLiveBalances('spot', 'total');
  return (
    <PullToRefresh onRefresh={useReloadShown()}>
      <LoadState of={useSpotBalances()} loading={<AccountSkeleton />}>
        {(account) => <SpotCoins account={account} />}
      </LoadState>
    </PullToRefresh>
  );
}

function SpotCoins({ account }: { readonly account: SpotAccount }) {
  const [filter, setFilter] = useState<CoinFilter>({ search: '', hidesSmall: false });
  const [isSearching, setSearching] = useState(false);
  const coins = spotCoins(account, filter);
  return (
    <>
      <div
        inert={isSearching}
        className={`grid transition-[grid-template-rows,opacity] duration-220 ease-out ${isSearching ? 'grid-rows-[0fr] opacity-0' : 'grid-rows-[1fr]'}`}
      >
        <div className="overflow-hidden">
          <Head account={account} />
        </div>
      </div>
      <CoinBar
        filter={filter}
        onFilter={setFilter}
        isSearching={isSearching}
        onSearching={setSearching}
      />
      {coins.map((coin) => (
        <CoinRow key={coin.coinName} coin={coin} />
      ))}
      {coins.length === 0 && <EmptyState className="py-12" />}
    </>
  );
}

function Head({ account }: { readonly account: SpotAccount }) {
  const t = useText();
  const { deposit, withdraw, transferTo, recordsOf } = useAccountActions();
  return (
    <>
      <AccountHeader
        title={t('assets_spotValuation')}
        usdt={account.totalBalanceUsdt}
        btc={account.totalBalance}
      >
        <TodayGain account="spot" profit={account.todayProfitLoss} rate={account.todayProfitRate} />
      </AccountHeader>
      <ActionRow actions={[deposit, withdraw, transferTo('spot'), recordsOf('spot')]} />
    </>
  );
}
