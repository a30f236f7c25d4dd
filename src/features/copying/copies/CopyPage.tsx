import { useQuery } from '@tanstack/react-query';
import { type ReactNode, useState } from 'react';
import {
  closedCopyPositionsQuery,
  copyResultQuery,
  copyStartTimeQuery,
  copyStateQuery,
  endedCopiesResultQuery,
  useLiveCopies,
} from '@/data/copying/copies';
import { usePage } from '@/navigation';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { CardListSkeleton } from '@/ui-kit/Skeleton/CardListSkeleton';
import { StickyTabBar } from '@/ui-kit/Tabs/StickyTabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { ClosedPositions } from '../figures/ClosedPositions';
import { LeaderHead } from '../leaders/page/LeaderHead';
import { TradingOverview } from '../leaders/page/TradingOverview';
import { CapitalFlow } from './CapitalFlow';
import { CopyEarnings } from './CopyEarnings';
import { CopyPositions } from './CopyPositions';

const PARTS = {
  info: 'trade_tradeInfo',
  positions: 'trade_currentCopy',
  closed: 'trade_historyCopy',
  money: 'assets_fundFlow',
} as const;

type Part = keyof typeof PARTS;

/** Result of the page if the user has ended the copy on it. */
const HAS_STOPPED_COPYING = true;

interface CopyPageProps {
  readonly uid: string;
  readonly parts: readonly Part[];
  /**
   * Whether the page shows the running copy. Otherwise it shows all ended copies of the lead
   * trader.
   */
  readonly isRunning: boolean;
  readonly footer?: ReactNode;
}

/** Details of the user's copies of one lead trader. */
export function CopyPage({ uid, parts, isRunning, footer }: CopyPageProps) {
  useLiveCopies();
  const t = useText();
  const { close } = usePage<'/futuresCopierCurrentCopyDetailsScreen'>();
  const [part, setPart] = useState<Part>(parts[0] ?? 'closed');
  const hasEnded = useHasEnded(uid) && isRunning;
  return (
    <PageFrame
      padding="none"
      scroll={false}
      bar={<NavigationBar title={t('trade_copyDetails')} />}
      footer={!hasEnded && footer}
    >
      <PullToRefresh onRefresh={useReloadVisibleData()}>
        <div className="px-4">
          {hasEnded && (
            <div className="pt-3">
              <TipsBar>{t('trade_copyHasEnded')}</TipsBar>
            </div>
          )}
          <LeaderHead uid={uid} isCopied={isRunning} onEnded={() => close(HAS_STOPPED_COPYING)} />
          <CopyEarnings of={isRunning ? copyResultQuery(uid) : endedCopiesResultQuery(uid)} />
        </div>
        <Tabs
          tabs={parts.map((value) => ({ value, label: t(PARTS[value]) }))}
          value={part}
          onChange={setPart}
        >
          <StickyTabBar />
          <TabPages<Part>>
            {(displayed) => {
              if (displayed === 'info') return <TradingOverview uid={uid} />;
              if (displayed === 'positions') return <CopyPositions uid={uid} />;
              return <CopyRecords uid={uid} isRunning={isRunning} part={displayed} />;
            }}
          </TabPages>
        </Tabs>
      </PullToRefresh>
    </PageFrame>
  );
}

interface CopyRecordsProps {
  readonly uid: string;
  readonly isRunning: boolean;
  readonly part: 'closed' | 'money';
}

/**
 * Closed positions, or changes of the balance. For ended copies, leaves out the records of the
 * running one, which the exchange sends in the same list.
 */
function CopyRecords({ uid, isRunning, part }: CopyRecordsProps) {
  const runningCopyStart = useQuery({ ...copyStartTimeQuery(uid), enabled: !isRunning });
  const list = (before: number | null) =>
    part === 'money' ? (
      <CapitalFlow uid={uid} before={before} />
    ) : (
      <ClosedPositions of={closedCopyPositionsQuery(uid, before)} />
    );
  if (isRunning) return list(null);
  return (
    <LoadState of={runningCopyStart} isEmpty={() => false} loading={<CardListSkeleton cards={2} />}>
      {list}
    </LoadState>
  );
}

/**
 * Returns whether the copy has ended: the lead trader may have ended it, or the user on another
 * phone. Ignores the state cached before the page was opened, as it can be older than the copy.
 */
function useHasEnded(uid: string): boolean {
  const { data, isFetchedAfterMount } = useQuery(copyStateQuery(uid));
  return isFetchedAfterMount && data === 'none';
}
