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
import { useReloadShown } from '@/net/http';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { AccountHeader, ActionRow, MONEY_ICONS } from '@/views/assets';
import { CoinCardsSkeleton, OverviewSkeleton } from '../account/skeletons';
import { useAccountActions } from '../account/useAccountActions';
import { RecordsButton } from '../records/RecordsButton';
import { AccountShares } from './AccountShares';
import { CoinCards } from './CoinCards';
import { EmptyOverview } from './EmptyOverview';

/** All that the user has; for whoever has nothing, what to begin with. */
export function OverviewPage() {
  useLiveBalances('total', 'spot');
  return (
    <PullToRefresh onRefresh={useReloadShown()}>
      <Content />
    </PullToRefresh>
  );
}

function Content() {
  const totals = useAccountTotals();
  const { data } = totals;
  // What can't be had or read isn't nothing.
  const hasNothing =
    data !== undefined &&
    tryParseDecimal(data.totalbalanceUsdt)?.isZero() === true &&
    !ACCOUNT_KINDS.some((account) => holdsMoney(account, data));
  return hasNothing ? <EmptyOverview totals={data} /> : <Overview totals={totals} />;
}

interface OverviewProps {
  readonly totals: ReturnType<typeof useAccountTotals>;
}

/** Its parts are loaded apart from each other: where one is missing, the others can be used. */
function Overview({ totals }: OverviewProps) {
  const t = useText();
  const { deposit, withdraw, transferTo } = useAccountActions();
  // Asked for along with the sum: what fails together is told together.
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
      <ActionRow
        actions={[
          deposit,
          withdraw,
          transferTo('futures'),
          {
            icon: MONEY_ICONS.buy,
            label: t('assets_title'),
            onClick: () => dispatchDeepLink('creditCardBuyCrypto'),
          },
        ]}
      />
      {totals.data || spot.data ? (
        <>
          <LoadState compact of={totals}>
            {(known) => <AccountShares totals={known} />}
          </LoadState>
          <LoadState compact of={spot} loading={<CoinCardsSkeleton />}>
            {(account) => <CoinCards account={account} />}
          </LoadState>
        </>
      ) : (
        <NothingCame totals={totals} spot={spot} />
      )}
    </>
  );
}

interface NothingCameProps extends OverviewProps {
  readonly spot: ReturnType<typeof useSpotBalances>;
}

/** One message, and one more try, for both. */
function NothingCame({ totals, spot }: NothingCameProps) {
  const both = {
    data: undefined,
    error: totals.error && spot.error,
    refetch: () => Promise.all([totals.refetch(), spot.refetch()]),
  };
  return (
    <LoadState of={both} loading={<CoinCardsSkeleton />}>
      {() => null}
    </LoadState>
  );
}
