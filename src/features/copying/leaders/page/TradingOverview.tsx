import {
  leaderStatisticsQuery,
  profitCurveQuery,
  tradePreferenceQuery,
  yieldCurveQuery,
} from '@/data/copying/leaders';
import { useText } from '@/texts';
import { ValueSeriesChart } from '@/ui-kit/LineChart/ValueSeriesChart';
import { repeat, Skeleton, SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';
import { useMissingPlaceholder } from '../../figures/useMissingPlaceholder';
import { PeriodSection } from './PeriodSection';
import { TradePreferences } from './TradePreferences';
import { TradeStatistics } from './TradeStatistics';

/** Statistics, charts and favourite coins of a lead trader. */
export function TradingOverview({ uid }: { readonly uid: string }) {
  const t = useText();
  const missing = useMissingPlaceholder(uid);
  return (
    <div className="px-4">
      <PeriodSection
        title={t('trade_copyData')}
        note={t('trade_inUsdt')}
        loading={
          <Skeleton className="flex h-129.5 flex-col justify-between">
            {repeat(15, <SkeletonBlock className="h-4" />)}
          </Skeleton>
        }
        query={(period) => leaderStatisticsQuery(uid, period)}
      >
        {(statistics) => <TradeStatistics statistics={statistics} missing={missing} />}
      </PeriodSection>
      <PeriodSection title={t('trade_copyRoi')} query={(period) => yieldCurveQuery(uid, period)}>
        {(points) => <ValueSeriesChart percent label={t('trade_copyRoi')} points={points} />}
      </PeriodSection>
      <PeriodSection title={t('trade_totalPnl')} query={(period) => profitCurveQuery(uid, period)}>
        {(points) => <ValueSeriesChart label={t('trade_totalPnl')} points={points} />}
      </PeriodSection>
      <PeriodSection
        title={t('trade_leadPreference')}
        query={(period) => tradePreferenceQuery(uid, period)}
      >
        {(entries) => <TradePreferences entries={entries} missing={missing} />}
      </PeriodSection>
    </div>
  );
}
