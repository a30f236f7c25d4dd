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
import { LateSpinner } from '@/ui-kit/Spinner/LateSpinner';
import { showToast } from '@/ui-kit/Toast/showToast';
import { ConnectionNotice } from '@/views/markets';
import { MainTabBar } from './MainTabBar';
import { forgetTab, loadTab, type TabRequest } from './tabScreens';

const MainTabDock = lazy(async () => ({ default: (await import('./MainTabDock')).MainTabDock }));

const tabAt = (index: number) =>
  (Object.keys(mainTabs) as MainTab[]).find((tab) => mainTabs[tab] === index) ?? 'home';

type MainArguments = PageArguments<'/main/:pageIndex/:timestamp'>;

/** Which tab is shown, and those that have been: they stay as they are. */
function useTabChoice({ pageIndex, timestamp }: MainArguments) {
  const isSignedIn = useIsSignedIn();
  const [chosen, setChosen] = useState({ tab: tabAt(pageIndex), timestamp });
  const [opened, setOpened] = useState<readonly MainTab[]>([]);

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
  return { tab, opened, choose };
}

/** The page below all others, with the five tabs. */
export function MainPage(args: MainArguments) {
  const t = useText();
  const hasRail = use(SideDockContext).side !== 'none';
  const { tab, opened, choose } = useTabChoice(args);
  const { pageIndex, ...request } = args;
  useLeavePrompt(() => showToast(t('launch_pressExitAgain')));
  return (
    <SideDockLayout
      page={
        <div className={`relative size-full ${hasRail ? '' : 'main-tabs'}`}>
          <div className="main-tab-pages isolate size-full">
            {opened.map((name) => (
              <Activity key={name} mode={name === tab ? 'visible' : 'hidden'}>
                <TabPage name={name} request={name === tabAt(pageIndex) ? request : null} />
              </Activity>
            ))}
          </div>
          <ConnectionNotice className="bottom-[calc(var(--main-tab-bar,max(8px,var(--inset-bottom)))+8px)]" />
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

/** A tab that fails takes none of the others with it. */
function TabPage({ name, request }: TabPageProps) {
  return (
    <ScreenErrorBoundary onFailure={() => forgetTab(name)}>
      <Suspense fallback={name !== 'home' && <LateSpinner />}>
        <TabScreen name={name} request={request} />
      </Suspense>
    </ScreenErrorBoundary>
  );
}

function TabScreen({ name, request }: TabPageProps) {
  const Screen = use(loadTab(name));
  return <Screen request={request} />;
}
