import { QrCode, ShoppingBag } from 'lucide-react';
import {
  useAccountTotals,
  useLiveBalances,
  useReloadBalances,
  useSpotBalances,
} from '@/data/balances';
import { tryParseDecimal } from '@/lib/decimal';
import { dispatchDeepLink, push } from '@/navigation';
import { useText } from '@/texts';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { AccountHeader } from '../account/AccountHeader';
import { ActionRow } from '../account/ActionRow';
import { OverviewSkeleton } from '../account/skeletons';
import { useAccountActions } from '../account/useAccountActions';
import { RecordsButton } from '../records/RecordsButton';
import { AccountShares } from './AccountShares';
import { CoinCards } from './CoinCards';
import { EmptyOverview } from './EmptyOverview';

/** All that the user has; for whoever has nothing, what to begin with. */
export function OverviewPage() {
  useLiveBalances('total', 'spot');
  const reload = useReloadBalances();
  return (
    <PullToRefresh onRefresh={() => reload('total', 'spot')}>
      <Content />
    </PullToRefresh>
  );
}

function Content() {
  const { data: totals, error } = useAccountTotals();
  if (!totals && !error) return <OverviewSkeleton />;
  // What can't be had or read isn't nothing.
  return totals && tryParseDecimal(totals.totalbalanceUsdt)?.isZero() ? (
    <EmptyOverview totals={totals} />
  ) : (
    <Overview />
  );
}

/** Its parts are loaded apart from each other: where one is missing, the others can be used. */
function Overview() {
  const t = useText();
  const totals = useAccountTotals();
  const { deposit, withdraw, transferTo } = useAccountActions();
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
            icon: ShoppingBag,
            label: t('assets_title'),
            onClick: () => dispatchDeepLink('creditCardBuyCrypto'),
          },
        ]}
      />
      <LoadState compact of={totals}>
        {(known) => <AccountShares totals={known} />}
      </LoadState>
      <LoadState compact of={useSpotBalances()}>
        {(account) => <CoinCards account={account} />}
      </LoadState>
    </>
  );
}
