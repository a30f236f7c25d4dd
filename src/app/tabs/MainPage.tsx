import { Activity, lazy, Suspense, use, useEffect, useState } from 'react';
import type { MarketType } from '@/data/markets';
import { loadAssistantEntry } from '@/features/assistant';
import { whenPriceShown } from '@/features/home';
import { loadForSure } from '@/lib/loadForSure';
import {
  type MainTab,
  mainTabs,
  noteLocation,
  type PageArguments,
  pushUnlessCurrent,
  ScreenErrorBoundary,
  useLeavePrompt,
  usePage,
} from '@/navigation';
import { thump } from '@/platform/haptics';
import { useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { lazyExtra } from '@/ui-kit/lazyExtra';
import { RestsBehindSheet } from '@/ui-kit/Sheet/RestsBehindSheet';
import { SideDockContext } from '@/ui-kit/SideDock/SideDockContext';
import { SideDockLayout } from '@/ui-kit/SideDock/SideDockLayout';
import { LateSpinner } from '@/ui-kit/Spinner/LateSpinner';
import { showToast } from '@/ui-kit/Toast/showToast';
import { loadGroundwork } from '../start/loadLater';
import { MainTabBar } from './MainTabBar';
import { forgetTab, loadTab, type TabRequest } from './tabScreens';
import { useTouchedTab } from './useTouchedTab';

/** A slow phone shows prices first. */
const AssistantEntry = lazyExtra(async () => {
  await whenPriceShown();
  await loadGroundwork();
  return loadAssistantEntry();
});

/** Of old prices: first there have to be some. */
const ConnectionNotice = lazyExtra(async () => {
  await whenPriceShown();
  return loadForSure(async () => (await import('./connectionNotice')).ConnectionNotice);
});

/** Tabs with prices of one market. */
const MARKETS: Partial<Record<MainTab, MarketType>> = { spot: 'spot', futures: 'future' };

/** Its loss would take the page along. */
const MainTabDock = lazy(() =>
  loadForSure(async () => ({ default: (await import('./MainTabDock')).MainTabDock })),
);

const tabAt = (index: number) =>
  (Object.keys(mainTabs) as MainTab[]).find((tab) => mainTabs[tab] === index) ?? 'home';

type MainArguments = PageArguments<'/main/:pageIndex/:timestamp'>;

interface TabChoice {
  readonly tab: MainTab;
  /** Of the link that led here. */
  readonly timestamp: number;
  /** Null once the user has gone on by themselves. */
  readonly request: TabRequest | null;
}

/** Which tab is shown, what a link asked it for, and those that have been: they stay as they are. */
function useTabChoice({ pageIndex, timestamp, ...asked }: MainArguments) {
  const isSignedIn = useIsSignedIn();
  const { key } = usePage();
  const arrival = { tab: tabAt(pageIndex), timestamp, request: { ...asked, timestamp } };
  const [chosen, setChosen] = useState<TabChoice>(arrival);
  const [opened, setOpened] = useState<readonly MainTab[]>([]);

  // A link to a tab comes as new arguments of the page that is already there.
  if (chosen.timestamp !== timestamp) setChosen(arrival);
  const tab = chosen.tab === 'asset' && !isSignedIn ? 'home' : chosen.tab;
  if (!opened.includes(tab)) setOpened([...opened, tab]);

  // A link is used once: a reload, or the next user, finds the tab that was on screen and no more.
  const isNoted = tab === tabAt(pageIndex) && !asked.symbol && !asked.side && !asked.list;
  useEffect(() => {
    if (!isNoted) noteLocation(key, `/main/${mainTabs[tab]}/${timestamp}`);
  }, [isNoted, key, tab, timestamp]);

  const { marked, touch } = useTouchedTab(tab, (next) =>
    setChosen({ tab: next, timestamp, request: null }),
  );
  const choose = (next: MainTab) => {
    if (next === marked) return;
    thump();
    if (next === 'asset' && !isSignedIn) pushUnlessCurrent('/login');
    else touch(next);
  };
  return { tab, marked, opened, choose, request: chosen.request };
}

/** The page below all others, with the five tabs. */
export function MainPage(args: MainArguments) {
  const t = useText();
  const hasRail = use(SideDockContext).side !== 'none';
  const { tab, marked, opened, choose, request } = useTabChoice(args);
  useLeavePrompt(() => showToast(t('launch_pressExitAgain')));
  return (
    <SideDockLayout
      page={
        <div className={`relative size-full ${hasRail ? '' : 'main-tabs'}`}>
          <RestsBehindSheet className="main-tab-pages isolate size-full">
            {opened.map((name) => (
              <Activity key={name} mode={name === tab ? 'visible' : 'hidden'}>
                <TabPage name={name} request={name === tab ? request : null} />
              </Activity>
            ))}
          </RestsBehindSheet>
          <ConnectionNotice
            market={MARKETS[tab]}
            className="bottom-[calc(var(--main-tab-bar,max(8px,var(--inset-bottom)))+8px)]"
          />
          {!hasRail && <MainTabBar tab={marked} onChoose={choose} />}
          <AssistantEntry tab={tab} />
        </div>
      }
      dock={
        <Suspense>
          <MainTabDock tab={marked} onChoose={choose} />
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
  const t = useText();
  return (
    <ScreenErrorBoundary onFailure={() => forgetTab(name)}>
      <h1 className="sr-only">{t(`launch_${name}`)}</h1>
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
