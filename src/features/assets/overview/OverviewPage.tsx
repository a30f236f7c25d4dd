import { QrCode, ShoppingBag } from 'lucide-react';
import {
  type AccountTotals,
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
      <LoadState of={useAccountTotals()} loading={<OverviewSkeleton />}>
        {(totals) =>
          // What can't be read isn't nothing.
          tryParseDecimal(totals.totalbalanceUsdt)?.isZero() ? (
            <EmptyOverview totals={totals} />
          ) : (
            <Overview totals={totals} />
          )
        }
      </LoadState>
    </PullToRefresh>
  );
}

function Overview({ totals }: { readonly totals: AccountTotals }) {
  const t = useText();
  const { deposit, withdraw, transferTo } = useAccountActions();
  return (
    <>
      <AccountHeader
        title={t('assets_totalValuation')}
        usdt={totals.totalbalanceUsdt}
        btc={totals.totalbalance}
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
      <AccountShares totals={totals} />
      <LoadState compact of={useSpotBalances()}>
        {(account) => <CoinCards account={account} />}
      </LoadState>
    </>
  );
}
