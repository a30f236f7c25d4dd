/*
 * Puts the worth of the copy account, a button to the lead traders and the user's copies on one
 * page that can be pulled to refresh. Only the header waits for the account totals; the button and
 * the copies are outside `LoadState` and are rendered without them.
 */
import { useAccountTotals, useLiveBalances } from '@/data/assets/accounts';
import { useAmountsHidden } from '@/data/assets/display';
import { useLiveCopies } from '@/data/copying/copies';
import { push } from '@/navigation';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';
import { AccountHeader } from '@/views/assets';
import { CopyTabs } from './copies/CopyTabs';

/** Tab page of the assets page: total value of the user's copies, and the copies themselves. */
export function CopyAssetsPage() {
  const t = useText();
  useLiveBalances('total');
  useLiveCopies();
  // The hooks called within this JSX are evaluated as props on each render of the page. They must
  // not move into the callback of `LoadState`, where they would no longer be sure to run each
  // time.
  return (
    <PullToRefresh onRefresh={useReloadVisibleData()}>
      <LoadState of={useAccountTotals()} loading={<SkeletonBlock className="mx-4 my-3 h-24" />}>
        {({ followBalance, followBalanceUsdt }) => (
          <AccountHeader
            title={t('trade_copyAccountWorth')}
            usdt={followBalanceUsdt}
            btc={followBalance}
          />
        )}
      </LoadState>
      <div className="px-4 py-4">
        <Button
          kind="tonal"
          size="medium"
          label={t('trade_findLeaders')}
          onClick={() => push('/futuresCopyTradingMainScreen')}
        />
      </div>
      <CopyTabs hidesAmounts={useAmountsHidden()} />
    </PullToRefresh>
  );
}
