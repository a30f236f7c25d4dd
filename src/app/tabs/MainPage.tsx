import { Activity, lazy, Suspense, use, useEffect, useState } from 'react';
import type { MarketType } from '@/data/markets';
import { loadAssistantEntry } from '@/features/assistant';
import { waitForFirstPrice } from '@/features/home';
import { loadWithRetry } from '@/lib/loadWithRetry';
import {
  type MainTab,
  mainTabs,
  pushUnlessCurrent,
  ScreenErrorBoundary,
  type ScreenProps,
  updatePageLocation,
  useAppExitPrompt,
  usePage,
} from '@/navigation';
import { vibrateStrongly } from '@/platform/haptics';
import { useIsSignedIn } from '@/session';
import { useText } from '@/texts';
import { lazyComponent } from '@/ui-kit/lazyComponent';
import { PausedBehindSheet } from '@/ui-kit/Sheet/PausedBehindSheet';
import { SideDockContext } from '@/ui-kit/SideDock/SideDockContext';
import { SideDockLayout } from '@/ui-kit/SideDock/SideDockLayout';
import { DelayedSpinner } from '@/ui-kit/Spinner/DelayedSpinner';
import { showToast } from '@/ui-kit/Toast/showToast';
import { loadSharedCode } from '../start/loadSharedCode';
import { MainTabBar } from './MainTabBar';
import { forgetTab, loadTab, type TabRequest } from './tabScreens';
import { useTouchedTab } from './useTouchedTab';

/** Waits for the first prices, so that it doesn't delay them on slow phones. */
const AssistantEntry = lazyComponent(async () => {
  await waitForFirstPrice();
  await loadSharedCode();
  return loadAssistantEntry();
});

/** Warns about outdated prices, so it can wait until the first prices are displayed. */
const ConnectionNotice = lazyComponent(async () => {
  await waitForFirstPrice();
  return loadWithRetry(async () => (await import('./connectionNotice')).ConnectionNotice);
});

/** Market whose prices a tab displays. */
const MARKETS: Partial<Record<MainTab, MarketType>> = { spot: 'spot', futures: 'future' };

/** Retries until the script is loaded: a failure would make the whole page crash. */
const MainTabDock = lazy(() =>
  loadWithRetry(async () => ({ default: (await import('./MainTabDock')).MainTabDock })),
);

const tabAt = (index: number) =>
  (Object.keys(mainTabs) as MainTab[]).find((tab) => mainTabs[tab] === index) ?? 'home';

type MainArguments = ScreenProps<'/main/:pageIndex/:timestamp'>;

interface TabState {
  readonly tab: MainTab;
  /** Timestamp of the link that opened this page. */
  readonly timestamp: number;
  /** Null once the user has changed the tab. */
  readonly request: TabRequest | null;
}

/**
 * Returns the displayed tab, what a link wants it to show, and all tabs opened so far, which stay
 * mounted.
 */
function useTabState({ pageIndex, timestamp, ...linkArguments }: MainArguments) {
  const isSignedIn = useIsSignedIn();
  const { key } = usePage();
  const linkedTab = { tab: tabAt(pageIndex), timestamp, request: { ...linkArguments, timestamp } };
  const [selected, setSelected] = useState<TabState>(linkedTab);
  const [opened, setOpened] = useState<readonly MainTab[]>([]);

  // If the page is already open, a link to a tab only changes its arguments.
  if (selected.timestamp !== timestamp) setSelected(linkedTab);
  const tab = selected.tab === 'asset' && !isSignedIn ? 'home' : selected.tab;
  if (!opened.includes(tab)) setOpened([...opened, tab]);

  // Replaces the page's URL once the link has been followed. Otherwise a reload, or the next
  // user, would open the link again.
  const isUrlCurrent =
    tab === tabAt(pageIndex) && !linkArguments.symbol && !linkArguments.side && !linkArguments.list;
  useEffect(() => {
    if (!isUrlCurrent) updatePageLocation(key, `/main/${mainTabs[tab]}/${timestamp}`);
  }, [isUrlCurrent, key, tab, timestamp]);

  const { highlighted, touch } = useTouchedTab(tab, (next) =>
    setSelected({ tab: next, timestamp, request: null }),
  );
  const select = (next: MainTab) => {
    if (next === highlighted) return;
    vibrateStrongly();
    if (next === 'asset' && !isSignedIn) pushUnlessCurrent('/login');
    else touch(next);
  };
  return { tab, highlighted, opened, select, request: selected.request };
}

/** Bottom page of the app, with the five tabs. */
export function MainPage(args: MainArguments) {
  const t = useText();
  const hasRail = use(SideDockContext).side !== 'none';
  const { tab, highlighted, opened, select, request } = useTabState(args);
  useAppExitPrompt(() => showToast(t('launch_pressExitAgain')));
  return (
    <SideDockLayout
      page={
        <div className={`relative size-full ${hasRail ? '' : 'main-tabs'}`}>
          <PausedBehindSheet className="main-tab-pages isolate size-full">
            {opened.map((name) => (
              <Activity key={name} mode={name === tab ? 'visible' : 'hidden'}>
                <TabPage name={name} request={name === tab ? request : null} />
              </Activity>
            ))}
          </PausedBehindSheet>
          <ConnectionNotice
            market={MARKETS[tab]}
            className="bottom-[calc(var(--main-tab-bar,max(8px,var(--inset-bottom)))+8px)]"
          />
          {!hasRail && <MainTabBar tab={highlighted} onSelect={select} />}
          <AssistantEntry tab={tab} />
        </div>
      }
      dock={
        <Suspense>
          <MainTabDock tab={highlighted} onSelect={select} />
        </Suspense>
      }
    />
  );
}

interface TabPageProps {
  readonly name: MainTab;
  readonly request: TabRequest | null;
}

/** Keeps the other tabs alive if this one crashes. */
function TabPage({ name, request }: TabPageProps) {
  const t = useText();
  return (
    <ScreenErrorBoundary onFailure={() => forgetTab(name)}>
      <h1 className="sr-only">{t(`launch_${name}`)}</h1>
      <Suspense fallback={name !== 'home' && <DelayedSpinner />}>
        <TabScreen name={name} request={request} />
      </Suspense>
    </ScreenErrorBoundary>
  );
}

function TabScreen({ name, request }: TabPageProps) {
  const Screen = use(loadTab(name));
  return <Screen request={request} />;
}
