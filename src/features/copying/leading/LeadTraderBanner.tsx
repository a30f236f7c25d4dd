import { useQuery } from '@tanstack/react-query';
import { TrendingUp } from 'lucide-react';
import { copyResultQuery } from '@/data/copying/copies';
import {
  type LeaderProfile,
  leaderStatisticsQuery,
  traderApplyStatus,
  useOwnLeaderProfile,
} from '@/data/copying/leaders';
import { copyingUpdateTimeQuery } from '@/data/copying/leading';
import { formatSlashedDate } from '@/lib/dates';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { GlowCard } from '@/ui-kit/GlowCard/GlowCard';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import { Icon } from '@/ui-kit/Icon';
import { LabelledValueGrid } from '@/ui-kit/LabelledValue/LabelledValueGrid';
import { SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';
import { signedValueProps } from '../figures/signedValueProps';
import { formatFollowerCount } from '../leaders/formatFollowerCount';
import { beginApplication } from './application/beginApplication';

/** Invites the user to become a lead trader, or shows lead traders their own figures. */
export function LeadTraderBanner() {
  const t = useText();
  const ownProfile = useOwnLeaderProfile().data;
  const time = useQuery(copyingUpdateTimeQuery).data?.updateTime;
  const { run } = useBusy();
  if (ownProfile === undefined) {
    return <SkeletonBlock className="mx-4 mt-3 h-33 rounded-xl" />;
  }
  const status = traderApplyStatus(ownProfile);
  const isLeadTrader = ownProfile !== null && status === 'isTrader';
  return (
    <div className="px-4 pt-3">
      <GlowCard onClick={isLeadTrader ? undefined : () => run(beginApplication)}>
        <div className="flex items-start gap-3">
          <div className="min-w-0 flex-1">
            <h2 className="font-bold text-16">
              {isLeadTrader
                ? t('trade_uAreXxxTrader', { name: t('common_appName') })
                : t('trade_applyBeTrader')}
            </h2>
            <p className="mt-0.5 text-12 text-secondary">{t('trade_applyBeTraderTips')}</p>
            {!isLeadTrader && (
              <p className={`mt-2 font-bold text-12 ${status === 'inReview' ? '' : 'text-accent'}`}>
                {t(status === 'inReview' ? 'trade_alreadyApply' : 'assets_applyNow')}
              </p>
            )}
          </div>
          <Icon icon={TrendingUp} size={44} className="text-accent" />
        </div>
        <div className="mt-3">
          {isLeadTrader ? <OwnFigures ownProfile={ownProfile} /> : <OwnCopyProfit />}
        </div>
        <p className="mt-1 text-11 text-tertiary">
          {t('trade_untilWith', { time: time === undefined ? '--' : updateTimeText(time) })}
        </p>
      </GlowCard>
    </div>
  );
}

/**
 * Formats "2026/05/20 08:00:00 UTC+8". Leaves out the minutes of the offset: UTC+5:30 becomes
 * UTC+5.
 */
function updateTimeText(time: number): string {
  const hours = Math.trunc(-new Date().getTimezoneOffset() / 60);
  return `${formatSlashedDate(time)} UTC${hours < 0 ? '-' : '+'}${Math.abs(hours)}`;
}

function OwnCopyProfit() {
  const t = useText();
  const { data } = useQuery(copyResultQuery());
  return (
    <LabelledValueGrid
      columns={2}
      figures={[{ label: `${t('trade_totalCopyEarn')} (USDT)`, ...signedValueProps(data?.netPnl) }]}
    />
  );
}

const STATISTICS_PERIOD_DAYS = 30;

function OwnFigures({ ownProfile }: { readonly ownProfile: LeaderProfile }) {
  const t = useText();
  const aum = useQuery(leaderStatisticsQuery(ownProfile.uid, STATISTICS_PERIOD_DAYS)).data?.aum;
  return (
    <LabelledValueGrid
      columns={2}
      figures={[
        { label: 'AUM (USDT)', value: aum == null ? '--' : formatDecimal(aum, 2) },
        {
          label: t('trade_nowFollowNum'),
          value: formatFollowerCount(ownProfile.followers, ownProfile),
        },
      ]}
    />
  );
}
