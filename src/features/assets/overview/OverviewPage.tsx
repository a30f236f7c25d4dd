import { QrCode } from 'lucide-react';
import {
  holdsMoney,
  useAccountTotals,
  useLiveBalances,
  useSpotBalances,
} from '@/data/assets/accounts';
import { ACCOUNT_KINDS } from '@/lib/accountKinds';
import { tryParseDecimal } from '@/lib/decimal';
import { dispatchDeepLink, push } from '@/navigation';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { AccountButtonRow, AccountHeader, ASSET_ACTION_ICONS } from '@/views/assets';
import { CoinCardsSkeleton, OverviewSkeleton } from '../account/skeletons';
import { useAccountActions } from '../account/useAccountActions';
import { RecordsButton } from '../records/RecordsButton';
import { AccountShares } from './AccountShares';
import { CoinCards } from './CoinCards';
import { EmptyOverview } from './EmptyOverview';

/** Overview of all accounts, or first steps for users without any funds. */
export function OverviewPage() {
  useLiveBalances('total', 'spot');
  return (
    <PullToRefresh onRefresh={useReloadVisibleData()}>
      <Content />
    </PullToRefresh>
  );
}

function Content() {
  const totals = useAccountTotals();
  const { data } = totals;
  // A missing or unreadable amount doesn't count as zero.
  const hasNothing =
    data !== undefined &&
    tryParseDecimal(data.totalbalanceUsdt)?.isZero() === true &&
    !ACCOUNT_KINDS.some((account) => holdsMoney(account, data));
  return hasNothing ? <EmptyOverview totals={data} /> : <Overview totals={totals} />;
}

interface OverviewProps {
  readonly totals: ReturnType<typeof useAccountTotals>;
}

/**
 * The total and the coins are loaded separately: if one request fails, the rest can still be used.
 */
function Overview({ totals }: OverviewProps) {
  const t = useText();
  const { deposit, withdraw, transferTo } = useAccountActions();
  // Load the coins together with the total, so that a single error message can cover both.
  const spot = useSpotBalances();
  if (!totals.data && totals.errorUpdateCount === 0) return <OverviewSkeleton />;
  return (
    <>
      <AccountHeader
        title={t('assets_totalValuation')}
        usdt={totals.data?.totalbalanceUsdt}
        btc={totals.data?.totalbalance}
        actions={
          <>
            <IconButton
              icon={QrCode}
              label={t('assets_receive')}
              onClick={() => push('/depositTabScreen', { initialType: 'internalTransfer' })}
            />
            <RecordsButton />
          </>
        }
      />
      <AccountButtonRow
        actions={[
          deposit,
          withdraw,
          transferTo('futures'),
          {
            icon: ASSET_ACTION_ICONS.buy,
            label: t('assets_title'),
            onClick: () => dispatchDeepLink('creditCardBuyCrypto'),
          },
        ]}
      />
      {totals.data || spot.data ? (
        <>
          <LoadState compact of={totals}>
            {(loadedTotals) => <AccountShares totals={loadedTotals} />}
          </LoadState>
          <LoadState compact of={spot} loading={<CoinCardsSkeleton />}>
            {(account) => <CoinCards account={account} />}
          </LoadState>
        </>
      ) : (
        <OverviewError totals={totals} spot={spot} />
      )}
    </>
  );
}

interface OverviewErrorProps extends OverviewProps {
  readonly spot: ReturnType<typeof useSpotBalances>;
}

/** Shows one error message and one retry button for both requests. */
function OverviewError({ totals, spot }: OverviewErrorProps) {
  const bothQueries = {
    data: undefined,
    error: totals.error && spot.error,
    refetch: () => Promise.all([totals.refetch(), spot.refetch()]),
  };
  return (
    <LoadState of={bothQueries} loading={<CoinCardsSkeleton />}>
      {() => null}
    </LoadState>
  );
}
