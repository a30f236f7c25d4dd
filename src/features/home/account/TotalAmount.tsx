/*
 * Keeps the balances live, picks the total that matches the valuation currency and displays it
 * formatted.
 */
import { useAccountTotals, useLiveBalances } from '@/data/assets/accounts';
import { formatBalance, useValuationCurrency } from '@/data/assets/display';
import { SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';
import { SplitAmount } from '@/views/assets';

/** Reloads the total regularly while it is displayed. */
export function TotalAmount() {
  useLiveBalances('total');
  const { currency, decimals } = useValuationCurrency();
  const { data, isError } = useAccountTotals();
  // Only covers the first load. After an error without data, the code goes on with an undefined
  // total, so the placeholder doesn't stay forever.
  if (!data && !isError) return <SkeletonBlock className="h-8 w-44" />;
  const total = currency === 'BTC' ? data?.totalbalance : data?.totalbalanceUsdt;
  return <SplitAmount text={formatBalance(total, decimals)} />;
}
