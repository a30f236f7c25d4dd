import { useQuery } from '@tanstack/react-query';
import { type ReactNode, useState } from 'react';
import {
  copyHistoryPositions,
  copyResult,
  copyState,
  endedResult,
  presentCopyBegan,
  useLiveCopies,
} from '@/data/copying/copies';
import { usePage } from '@/navigation';
import { useReloadShown } from '@/net/http';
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
import { TradeInfo } from '../leaders/page/TradeInfo';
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

interface CopyPageProps {
  readonly uid: string;
  readonly parts: readonly Part[];
  /** Only a running copy can be ended. */
  readonly isRunning: boolean;
  readonly footer?: ReactNode;
}

/** All that copying one lead trader has done. */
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
      <PullToRefresh onRefresh={useReloadShown()}>
        <div className="px-4">
          {hasEnded && (
            <div className="pt-3">
              <TipsBar>{t('trade_copyHasEnded')}</TipsBar>
            </div>
          )}
          <LeaderHead uid={uid} isCopied={isRunning} onEnded={() => close(true)} />
          <CopyEarnings of={isRunning ? copyResult(uid) : endedResult(uid)} />
        </div>
        <Tabs
          tabs={parts.map((value) => ({ value, label: t(PARTS[value]) }))}
          value={part}
          onChange={setPart}
        >
          <StickyTabBar />
          <TabPages<Part>>
            {(shown) => {
              if (shown === 'info') return <TradeInfo uid={uid} />;
              if (shown === 'positions') return <CopyPositions uid={uid} />;
              return <CopyRecords uid={uid} isRunning={isRunning} part={shown} />;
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

/** Of copies that have ended: what a new one of the same lead trader does isn't theirs. */
function CopyRecords({ uid, isRunning, part }: CopyRecordsProps) {
  const next = useQuery({ ...presentCopyBegan(uid), enabled: !isRunning });
  const list = (before: number | null) =>
    part === 'money' ? (
      <CapitalFlow uid={uid} before={before} />
    ) : (
      <ClosedPositions of={copyHistoryPositions(uid, before)} />
    );
  if (isRunning) return list(null);
  return (
    <LoadState of={next} isEmpty={() => false} loading={<CardListSkeleton cards={2} />}>
      {list}
    </LoadState>
  );
}

/** By the lead trader, or on another phone. What was known before this page can be older than the copy. */
function useHasEnded(uid: string): boolean {
  const { data, isFetchedAfterMount } = useQuery(copyState(uid));
  return isFetchedAfterMount && data === 'none';
}
