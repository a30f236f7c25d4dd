import { leaderStatistics, profitCurve, tradePreference, yieldCurve } from '@/data/copying/leaders';
import { useText } from '@/texts';
import { ValueSeriesChart } from '@/ui-kit/LineChart/ValueSeriesChart';
import { repeat, Skeleton, SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';
import { useMissing } from '../../figures/useMissing';
import { PeriodSection } from './PeriodSection';
import { TradeData } from './TradeData';
import { TradePreferences } from './TradePreferences';

/** What a lead trader is judged by. */
export function TradeInfo({ uid }: { readonly uid: string }) {
  const t = useText();
  const missing = useMissing(uid);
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
        query={(period) => leaderStatistics(uid, period)}
      >
        {(statistics) => <TradeData statistics={statistics} missing={missing} />}
      </PeriodSection>
      <PeriodSection title={t('trade_copyRoi')} query={(period) => yieldCurve(uid, period)}>
        {(points) => <ValueSeriesChart percent label={t('trade_copyRoi')} points={points} />}
      </PeriodSection>
      <PeriodSection title={t('trade_totalPnl')} query={(period) => profitCurve(uid, period)}>
        {(points) => <ValueSeriesChart label={t('trade_totalPnl')} points={points} />}
      </PeriodSection>
      <PeriodSection
        title={t('trade_leadPreference')}
        query={(period) => tradePreference(uid, period)}
      >
        {(entries) => <TradePreferences entries={entries} missing={missing} />}
      </PeriodSection>
    </div>
  );
}
