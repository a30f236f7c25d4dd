import { Activity, lazy, Suspense, use, useState } from 'react';
import {
  type MainTab,
  mainTabs,
  type PageArguments,
  pushUnlessCurrent,
  ScreenErrorBoundary,
  useLeavePrompt,
} from '@/navigation';
import { thump } from '@/platform/haptics';
import { useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { SideDockContext } from '@/ui-kit/SideDock/SideDockContext';
import { SideDockLayout } from '@/ui-kit/SideDock/SideDockLayout';
import { showToast } from '@/ui-kit/Toast/showToast';
import { ConnectionNotice } from './ConnectionNotice';
import { MainTabBar } from './MainTabBar';
import { forgetTab, loadTab, type TabRequest } from './tabScreens';

const MainTabDock = lazy(async () => ({ default: (await import('./MainTabDock')).MainTabDock }));

const tabAt = (index: number) =>
  (Object.keys(mainTabs) as MainTab[]).find((tab) => mainTabs[tab] === index) ?? 'home';

type MainArguments = PageArguments<'/main/:pageIndex/:timestamp'>;

/** The page below all others: five tabs, which stay as they are while another one is shown. */
export function MainPage({ pageIndex, timestamp, symbol, side, list }: MainArguments) {
  const t = useText();
  const { side: railSide } = use(SideDockContext);
  const isSignedIn = useIsSignedIn();
  const [chosen, setChosen] = useState({ tab: tabAt(pageIndex), timestamp });
  const [opened, setOpened] = useState<readonly MainTab[]>([]);
  useLeavePrompt(() => showToast(t('launch_pressExitAgain')));

  // A link to a tab comes as new arguments of the page that is already there.
  if (chosen.timestamp !== timestamp) setChosen({ tab: tabAt(pageIndex), timestamp });
  const tab = chosen.tab === 'asset' && !isSignedIn ? 'home' : chosen.tab;
  if (!opened.includes(tab)) setOpened([...opened, tab]);

  const choose = (next: MainTab) => {
    if (next === tab) return;
    thump();
    if (next === 'asset' && !isSignedIn) pushUnlessCurrent('/login');
    else setChosen({ tab: next, timestamp });
  };
  const requestFor = (name: MainTab) =>
    name === tabAt(pageIndex) ? { symbol, side, list, timestamp } : null;
  const hasRail = railSide !== 'none';
  return (
    <SideDockLayout
      page={
        <div className={`relative size-full ${hasRail ? '' : 'main-tabs'}`}>
          <div className="main-tab-pages size-full">
            {opened.map((name) => (
              <Activity key={name} mode={name === tab ? 'visible' : 'hidden'}>
                <TabPage name={name} request={requestFor(name)} />
              </Activity>
            ))}
          </div>
          <ConnectionNotice />
          {!hasRail && <MainTabBar tab={tab} onChoose={choose} />}
        </div>
      }
      dock={
        <Suspense>
          <MainTabDock tab={tab} onChoose={choose} />
        </Suspense>
      }
    />
  );
}

interface TabPageProps {
  readonly name: MainTab;
  readonly request: TabRequest | null;
}

function TabPage({ name, request }: TabPageProps) {
  return (
    <ScreenErrorBoundary onFailure={() => forgetTab(name)}>
      <Suspense>
        <TabScreen name={name} request={request} />
      </Suspense>
    </ScreenErrorBoundary>
  );
}

function TabScreen({ name, request }: TabPageProps) {
  const Screen = use(loadTab(name));
  return <Screen request={request} />;
}
