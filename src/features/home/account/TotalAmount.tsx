import { useAccountTotals, useLiveBalances } from '@/data/assets/accounts';
import { formatBalance, useValuation } from '@/data/assets/display';
import { SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';
import { SplitAmount } from '@/views/assets';

/** Kept up to date while somebody sees it. */
export function TotalAmount() {
  useLiveBalances('total');
  const { currency, places } = useValuation();
  const { data, isError } = useAccountTotals();
  if (!data && !isError) return <SkeletonBlock className="h-8 w-44" />;
  const total = currency === 'BTC' ? data?.totalbalance : data?.totalbalanceUsdt;
  return <SplitAmount text={formatBalance(total, places)} />;
}
