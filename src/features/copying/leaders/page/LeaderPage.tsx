/*
 * Lays out the page of a lead trader: a head, then tabs whose pages each receive the uid or
 * profile they need. The selected tab is the only state kept here. Whether the profile is the
 * user's own decides which head is used, whether there is a tab for profit shares, and what the
 * positions and followers offer. Pulling down reloads the visible data.
 */
import { useState } from 'react';
import {
  closedLeaderPositionsQuery,
  type LeaderProfile,
  useIsOwnProfile,
} from '@/data/copying/leaders';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { PullToRefresh } from '@/ui-kit/PullToRefresh/PullToRefresh';
import { StickyTabBar } from '@/ui-kit/Tabs/StickyTabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { ClosedPositions } from '../../figures/ClosedPositions';
import { useMissingPlaceholder } from '../../figures/useMissingPlaceholder';
import { ProfitShares } from '../../leading/earnings/ProfitShares';
import { OwnLeaderHead } from '../../leading/OwnLeaderHead';
import { Followers } from './Followers';
import { LeaderHead } from './LeaderHead';
import { LeaderPositions } from './LeaderPositions';
import { TradingOverview } from './TradingOverview';

/**
 * Values of the tabs. 'shares' is offered only on the user's own page, although the type allows it
 * everywhere.
 */
type Part = 'info' | 'current' | 'history' | 'followers' | 'shares';

interface LeaderPageProps {
  readonly profile: LeaderProfile;
  /** Called after the user has ended their copy of this lead trader. */
  readonly onEnded?: () => void;
}

/**
 * Profile, statistics, positions and followers of a lead trader. The user's own page also has their
 * profit shares.
 */
export function LeaderPage({ profile, onEnded = () => {} }: LeaderPageProps) {
  const t = useText();
  const [part, setPart] = useState<Part>('info');
  const { uid } = profile;
  const missing = useMissingPlaceholder(uid);
  // Can be undefined at first. The page then looks like that of somebody else, and the own head
  // and the extra tab appear when it becomes true.
  const isOwn = useIsOwnProfile(uid);
  // LeaderHead gets no isCopied here, so its button to end the copy depends on the loaded state of
  // the copy alone and is absent until that is known.
  return (
    <PullToRefresh onRefresh={useReloadVisibleData()}>
      <div className="px-4">
        {isOwn ? <OwnLeaderHead profile={profile} /> : <LeaderHead uid={uid} onEnded={onEnded} />}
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
          {(displayed) => {
            if (displayed === 'info') return <TradingOverview uid={uid} />;
            if (displayed === 'current') return <LeaderPositions uid={uid} isOwn={isOwn} />;
            // Passes isOwn on as it is, because Followers shows a skeleton while it is undefined
            // instead of claiming that the followers are hidden.
            if (displayed === 'followers') return <Followers profile={profile} isOwn={isOwn} />;
            if (displayed === 'shares') return <ProfitShares />;
            // What remains is 'history'. A new part needs its own check above, or it would show
            // the closed positions.
            return <ClosedPositions of={closedLeaderPositionsQuery(uid)} missing={missing} />;
          }}
        </TabPages>
      </Tabs>
    </PullToRefresh>
  );
}
