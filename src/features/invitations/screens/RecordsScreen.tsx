/*
 * Offers the invitation list and the reward list as two separate screens, and also as two tabs of
 * a single screen. All three share one frame that supplies the navigation bar. In the tabbed
 * screen the selected tab is local state, which the tab bar changes through `Tabs`.
 */
import { type ReactNode, useState } from 'react';
import { useText } from '@/texts';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TabBar } from '@/ui-kit/Tabs/TabBar';
import { TabPages } from '@/ui-kit/Tabs/TabPages';
import { Tabs } from '@/ui-kit/Tabs/Tabs';
import { InvitationList } from '../lists/InvitationList';
import { RewardList } from '../lists/RewardList';

/**
 * `title` is a text key, which is translated here, so callers must not pass finished text. The
 * hook sits inside the JSX but still runs on every render, as React requires.
 */
const Frame = ({ title, children }: { title: string; children: ReactNode }) => (
  <PageFrame bar={<NavigationBar title={useText()(title)} />} padding="none" scroll={false}>
    {children}
  </PageFrame>
);

export const InvitationsScreen = () => (
  <Frame title="mine_inviteRecordTitle">
    <InvitationList />
  </Frame>
);

export const RewardsScreen = () => (
  <Frame title="mine_inviteMyReward">
    <RewardList />
  </Frame>
);

/**
 * The page function below treats everything except 'friends' as rewards, so a further value would
 * need a branch of its own.
 */
type InvitationTab = 'friends' | 'rewards';

/** Invited friends and rewards, as two tabs of one page. */
export function RecordsScreen({ initialIndex = 0 }: { initialIndex?: number }) {
  const t = useText();
  // The index counts just for the first render: 0 opens friends, 1 or more opens rewards. A later
  // change of the prop doesn't move the tab.
  const [tab, setTab] = useState<InvitationTab>(initialIndex > 0 ? 'rewards' : 'friends');
  return (
    <Frame title="mine_inviteRecordTitle">
      <Tabs
        tabs={[
          { value: 'friends', label: t('mine_inviteRecordTitle') },
          { value: 'rewards', label: t('mine_inviteRebateRecord') },
        ]}
        value={tab}
        onChange={setTab}
      >
        <TabBar fill size="small" />
        <TabPages<InvitationTab>>
          {(page) => (page === 'friends' ? <InvitationList /> : <RewardList />)}
        </TabPages>
      </Tabs>
    </Frame>
  );
}
