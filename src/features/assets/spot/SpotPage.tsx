/*
 * Renders the spot account: a header with totals and actions, then the filter bar and the matching
 * coins. Balances decide whether the page can be displayed, while the totals come from a second
 * query and fill in the header when they arrive. `SpotCoins` holds the filter and the search mode,
 * which `CoinBar` changes, and passes the filter to `spotCoins` on each render to get the rows.
 */
import { useState } from 'react';
import {
  type AccountTotals,
  type CoinHoldings,
  useAccountTotals,
  useLiveBalances,
  useSpotBalances,
} from '@/data/assets/accounts';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { EmptyState } from '@/ui-kit/EmptyState/EmptyState';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { AccountButtonRow, AccountHeader } from '@/views/assets';
import { AccountSkeleton } from '../account/skeletons';
import { TodayGain } from '../account/TodayGain';
import { useAccountActions } from '../account/useAccountActions';
import { CoinBar } from './CoinBar';
import { CoinRow } from './CoinRow';
import { type CoinFilter, spotCoins } from './spotCoins';

export function SpotPage() {
  useLiveBalances('spot', 'total');
  // Takes the data alone, so slow or failed totals don't keep the coins from being displayed.
  const { data: totals } = useAccountTotals();
  return (
    <PullToRefresh onRefresh={useReloadVisibleData()}>
      <LoadState of={useSpotBalances()} loading={<AccountSkeleton />}>
        {(account) => <SpotCoins account={account} totals={totals} />}
      </LoadState>
    </PullToRefresh>
  );
}

interface SpotCoinsProps {
  readonly account: CoinHoldings;
  /** Loaded separately from `account`. Undefined until then. */
  readonly totals: AccountTotals | undefined;
}

function SpotCoins({ account, totals }: SpotCoinsProps) {
  // Lives below `LoadState`, so the filter is lost if this component unmounts. New balances merely
  // pass through as props and leave it alone.
  const [filter, setFilter] = useState<CoinFilter>({ search: '', hidesSmall: false });
  const [isSearching, setSearching] = useState(false);
  const coins = spotCoins(account, filter);
  // A search collapses the header but keeps it mounted. Animating the grid row from 1fr to 0fr
  // shrinks it without a known height, which needs the inner `overflow-hidden` box to clip the
  // content. `inert` keeps the invisible buttons from being focused or tapped. The empty state
  // covers both an account without coins and a search without matches.
  return (
    <>
      <div
        inert={isSearching}
        className={`grid transition-[grid-template-rows,opacity] duration-220 ease-out ${isSearching ? 'grid-rows-[0fr] opacity-0' : 'grid-rows-[1fr]'}`}
      >
        <div className="overflow-hidden">
          <Header account={account} totals={totals} />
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

/**
 * The valuation is undefined until the totals load, whereas today's profit is already present in
 * `account`.
 */
function Header({ account, totals }: SpotCoinsProps) {
  const t = useText();
  const { deposit, withdraw, transferTo, recordsOf } = useAccountActions();
  return (
    <>
      <AccountHeader
        title={t('assets_spotValuation')}
        usdt={totals?.balanceUsdt}
        btc={totals?.balance}
      >
        <TodayGain account="spot" profit={account.todayProfitLoss} rate={account.todayProfitRate} />
      </AccountHeader>
      <AccountButtonRow actions={[deposit, withdraw, transferTo('spot'), recordsOf('spot')]} />
    </>
  );
}
