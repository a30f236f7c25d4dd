import { keepPreviousData, useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { useText } from '@/texts';
import { Divider } from '@/ui-kit/Divider/Divider';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { CoinShares } from './CoinShares';
import { nameOfDay } from './exchangeDays';
import { ProfitCalendar } from './ProfitCalendar';
import { ProfitHeader } from './ProfitHeader';
import { ProfitSkeleton } from './ProfitSkeleton';
import { ProfitSummary } from './ProfitSummary';
import { type ProfitAccount, profitQueries, profits } from './profitQueries';
import { lastWeek, RangeChoice } from './RangeChoice';
import { RateChart } from './RateChart';
import { WorthChart } from './WorthChart';

const WORDS = {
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

/** What an account has earned: at a glance, over some days, day by day. */
export function ProfitPage({ account }: { readonly account: ProfitAccount }) {
  const t = useText();
  const client = useQueryClient();
  const [range, setRange] = useState(lastWeek);
  const stats = useQuery(profitQueries.stats(account)).data;
  const chart = useQuery({
    ...profitQueries.chart(account, nameOfDay(range.start), nameOfDay(range.end)),
    placeholderData: keepPreviousData,
  });
  const words = WORDS[account];
  const shares = account === 'spot' ? (stats?.assetsDistribute ?? []) : [];
  return (
    <PullToRefresh onRefresh={() => client.invalidateQueries(profits)}>
      <LoadState of={chart} loading={<ProfitSkeleton />}>
        {({ days, summary }) => (
          <>
            <ProfitHeader title={t(words.title)} tip={t(words.tip)} stats={stats} />
            <div className="px-4 pt-4 pb-5">
              <Divider />
            </div>
            <RangeChoice value={range} onChange={setRange} />
            {summary && <ProfitSummary summary={summary} />}
            {days.length > 0 && (
              <>
                <WorthChart title={t(words.worth)} days={days} />
                <RateChart title={t(words.rate)} days={days} />
              </>
            )}
            <ProfitCalendar account={account} title={t(words.calendar)} />
            {shares.length > 0 && (
              <CoinShares title={t('assets_spotDistribution')} shares={shares} />
            )}
          </>
        )}
      </LoadState>
    </PullToRefresh>
  );
}
