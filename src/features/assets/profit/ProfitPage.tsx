/*
 * Builds the profit page of a spot or futures account from two separate queries: statistics for
 * the header and the coin distribution, and chart data for the chosen days. `RangeChoice` changes
 * `range`, `daysOfRange` turns it into dates, and these select the chart query whose result feeds
 * the summary and both charts. The calendar loads its months itself and doesn't depend on the
 * range. Each query has its own loading state, so one part can appear before the other.
 */
import { keepPreviousData, useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { useExchangeToday } from '@/data/exchangeDays';
import { dayForExchange } from '@/lib/dates';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { Divider } from '@/ui-kit/Divider/Divider';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { CoinShares } from './CoinShares';
import { ProfitCalendar } from './ProfitCalendar';
import { ProfitHeader } from './ProfitHeader';
import { ProfitChartsSkeleton, ProfitHeaderSkeleton } from './ProfitSkeleton';
import { ProfitSummary } from './ProfitSummary';
import { type ProfitAccount, profitQueries, staleProfitQueryFilters } from './profitQueries';
import { daysOfRange, type ProfitRange, RangeChoice } from './RangeChoice';
import { RateChart } from './RateChart';
import { WorthChart } from './WorthChart';

/**
 * Each account needs the same set of keys, because the page reads them through
 * `TEXT_KEYS[account]` without checking which account it is.
 */
const TEXT_KEYS = {
  spot: {
    title: 'assets_spotTotalValue',
    tip: 'assets_spotTodayRemind',
    worth: 'assets_spotTotalValue',
    rate: 'assets_spotCumulativePnlRate',
    calendar: 'assets_spotPnlCalendar',
  },
  futures: {
    title: 'assets_futuresAccount',
    tip: 'assets_futuresTodayRemind',
    worth: 'assets_futuresMarketValue',
    rate: 'assets_cumulativePnlRate',
    calendar: 'assets_pnlCalendar',
  },
} as const;

/** Profit of an account: an overview, charts for the chosen days, and a calendar. */
export function ProfitPage({ account }: { readonly account: ProfitAccount }) {
  const t = useText();
  const client = useQueryClient();
  const today = useExchangeToday();
  const [range, setRange] = useState<ProfitRange>({ kind: 'week', custom: null });
  const { start, end } = daysOfRange(range, today);
  // Strings compare by value, so the effect below doesn't run again when a render creates new
  // `Date` objects for the same days.
  const [first, last] = [dayForExchange(start), dayForExchange(end)];
  const stats = useQuery(profitQueries.stats(account));
  // The charts of the previous days stay visible while other days load, instead of giving way to
  // the skeleton.
  const chart = useQuery({
    ...profitQueries.chart(account, first, last),
    placeholderData: keepPreviousData,
  });
  // When the user chooses other days, reload everything else too, so that all figures match.
  // biome-ignore lint/correctness/useExhaustiveDependencies: other days must cause a reload
  useEffect(() => {
    // With `cancelRefetch: false`, a request that is already running may finish instead of being
    // cancelled and sent again. The effect also runs when the page opens, and when a new day moves
    // a range that ends today.
    void client.invalidateQueries(staleProfitQueryFilters, { cancelRefetch: false });
  }, [client, first, last]);
  const textKeys = TEXT_KEYS[account];
  // Only the spot page shows a distribution. The list is empty until the statistics have arrived,
  // and the section is then left out, since `CoinShares` can't handle an empty list.
  const shares = account === 'spot' ? (stats.data?.assetsDistribute ?? []) : [];
  return (
    <PullToRefresh onRefresh={useReloadVisibleData()}>
      <LoadState of={stats} compact loading={<ProfitHeaderSkeleton />}>
        {(data) => <ProfitHeader title={t(textKeys.title)} tip={t(textKeys.tip)} stats={data} />}
      </LoadState>
      <div className="px-4 pt-4 pb-5">
        <Divider />
      </div>
      <RangeChoice value={range} onChange={setRange} today={today} />
      <LoadState of={chart} compact loading={<ProfitChartsSkeleton />}>
        {({ days, summary }) => (
          <>
            {summary && <ProfitSummary summary={summary} />}
            {days.length > 0 && (
              <>
                <WorthChart title={t(textKeys.worth)} days={days} showsDate={account === 'spot'} />
                <RateChart title={t(textKeys.rate)} days={days} />
              </>
            )}
          </>
        )}
      </LoadState>
      <ProfitCalendar account={account} title={t(textKeys.calendar)} today={today} />
      {shares.length > 0 && <CoinShares title={t('assets_spotDistribution')} shares={shares} />}
    </PullToRefresh>
  );
}
