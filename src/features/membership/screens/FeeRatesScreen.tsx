/*
 * Shows the user's own fee rates above a table of all levels, with tabs for the spot and futures
 * markets. Three queries feed the page: the user's level, the table of the selected market, and
 * the spot table for the glossary. The first two have their own `LoadState`, so one part can
 * appear while the other is still loading. The selected market is local state that picks both the
 * query and the table's columns.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import {
  feeLevelQuery,
  feeLevelQueryFilters,
  type LevelMarket,
  levelsQuery,
} from '@/data/membership';
import { popUntilOrPush } from '@/navigation';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { GlowCard } from '@/ui-kit/GlowCard/GlowCard';
import { EndArrow } from '@/ui-kit/Icon';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { TableSkeleton } from '@/ui-kit/Skeleton/TableSkeleton';
import { TabRow } from '@/ui-kit/Tabs/TabRow';
import { FeeTable } from '../table/FeeTable';
import { OwnFees } from '../table/OwnFees';
import { showFeeGlossary } from '../table/showFeeGlossary';

/** The user's fee rates, and those of all levels. */
export function FeeRatesScreen() {
  const t = useText();
  // Pulling to refresh refetches by filter instead of calling `refetch` on each query.
  // `throwOnError` is needed there because the promise of `refetchQueries` otherwise resolves even
  // if a request fails, and `PullToRefresh` couldn't tell the difference.
  const client = useQueryClient();
  // Also serves as the key of `FeeTable`, so a change of tab mounts a new table.
  const [market, setMarket] = useState<LevelMarket>('spot');
  // Fills the card at the top and marks the user's row in the table. The table doesn't wait for
  // it: rows can be visible before the user's level is known.
  const own = useQuery(feeLevelQuery);
  // While `market` is "spot", this and `spot` below describe the same query, so they share one
  // cache entry. On the futures tab they are two.
  const table = useQuery(levelsQuery(market));
  /**
   * How long users keep a level (`guaranteedDays`) is the same in all markets, and is read from the
   * spot table.
   */
  const spot = useQuery(levelsQuery('spot'));
  // The card shows `OwnFees` without a level while it loads, which keeps its layout in place. The
  // glossary can be opened before the spot table has arrived, and then states 1 day.
  return (
    <PageFrame padding="none" scroll={false} bar={<NavigationBar title={t('mine_myFeeRates')} />}>
      <PullToRefresh
        onRefresh={() => client.refetchQueries(feeLevelQueryFilters, { throwOnError: true })}
      >
        <div className="px-4 pt-3 pb-6">
          <Card className="mb-3 p-4">
            <LoadState of={own} compact loading={<OwnFees level={null} />}>
              {(level) => <OwnFees level={level} />}
            </LoadState>
          </Card>
          <GlowCard onClick={() => popUntilOrPush('/userMyVipLevelScreen')}>
            <span className="flex items-center justify-between gap-3 font-semibold text-16">
              {t('mine_vipUpgradeDiscount')}
              <EndArrow size={20} />
            </span>
          </GlowCard>
          <div className="mt-6 mb-2 flex items-center justify-between gap-2">
            <h2 className="font-bold text-16">{t('mine_vipFeeExplanation')}</h2>
            <PressableSurface
              onClick={() => showFeeGlossary(spot.data?.guaranteedDays ?? 1)}
              className="touch-target -me-1.5 shrink-0 rounded p-1.5 text-12 text-secondary underline underline-offset-3"
            >
              {t('mine_feeRateExplanation')}
            </PressableSurface>
          </div>
          <TabRow<LevelMarket>
            tabs={[
              { value: 'spot', label: t('mine_spot') },
              { value: 'futures', label: t('mine_trialContract') },
            ]}
            value={market}
            onChange={setMarket}
            className="px-0"
          />
          <div className="mt-4">
            <LoadState
              of={table}
              loading={<TableSkeleton />}
              isEmpty={({ levels }) => levels.length === 0}
            >
              {({ levels }) => (
                <FeeTable
                  // Resets the scroll position when the market changes.
                  key={market}
                  levels={levels}
                  market={market}
                  ownLevelId={own.data?.levelId ?? ''}
                />
              )}
            </LoadState>
          </div>
        </div>
      </PullToRefresh>
    </PageFrame>
  );
}
