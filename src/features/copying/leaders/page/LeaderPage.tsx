import { useState } from 'react';
import { type LeaderProfile, leaderHistoryPositions, useIsOwnLeader } from '@/data/copying/leaders';
import { useReloadShown } from '@/net/http';
import { useText } from '@/texts';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { StickyTabBar } from '@/ui-kit/Tabs/StickyTabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { ClosedPositions } from '../../figures/ClosedPositions';
import { useMissing } from '../../figures/useMissing';
import { ProfitShares } from '../../leading/earnings/ProfitShares';
import { OwnHead } from '../../leading/OwnHead';
import { Followers } from './Followers';
import { LeaderHead } from './LeaderHead';
import { LeaderPositions } from './LeaderPositions';
import { TradeInfo } from './TradeInfo';

type Part = 'info' | 'current' | 'history' | 'followers' | 'shares';

interface LeaderPageProps {
  readonly profile: LeaderProfile;
  /** After the user has stopped copying him. */
  readonly onEnded?: () => void;
}

/** All that can be known of a lead trader. */
export function LeaderPage({ profile, onEnded = () => {} }: LeaderPageProps) {
  const t = useText();
  const [part, setPart] = useState<Part>('info');
  const { uid } = profile;
  const missing = useMissing(uid);
  const isOwn = useIsOwnLeader(uid);
  return (
    <PullToRefresh onRefresh={useReloadShown()}>
      <div className="px-4">
        {isOwn ? <OwnHead profile={profile} /> : <LeaderHead uid={uid} onEnded={onEnded} />}
      </div>
      <Tabs
        tabs={[
          { value: 'info', label: t('trade_tradeInfo') },
          { value: 'current', label: t('trade_currentLead') },
          { value: 'history', label: t('trade_historyLead') },
          { value: 'followers', label: t('trade_followUser') },
          ...(isOwn ? [{ value: 'shares', label: t('trade_leadProfitShare') } as const] : []),
        ]}
        value={part}
        onChange={setPart}
      >
        <StickyTabBar />
        <TabPages<Part>>
          {(shown) => {
            if (shown === 'info') return <TradeInfo uid={uid} />;
            if (shown === 'current') return <LeaderPositions uid={uid} isOwn={isOwn} />;
            if (shown === 'followers') return <Followers profile={profile} isOwn={isOwn} />;
            if (shown === 'shares') return <ProfitShares />;
            return <ClosedPositions of={leaderHistoryPositions(uid)} missing={missing} />;
          }}
        </TabPages>
      </Tabs>
    </PullToRefresh>
  );
}
