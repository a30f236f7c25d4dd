import { createStore } from 'zustand/vanilla';
import { isForeground } from './appLifecycle';
import { describeError, log } from './log';
import { isNativeShell } from './shell';
import { handleShellCalls, invokeShell } from './shellChannel';

const CHANNEL = 'com.raduvaza.privacy_window';

/**
 * Returns whether the app is displayed next to another one, on a split screen. The user can read it
 * then, although it doesn't have the focus.
 */
const isVisibleOnSplitScreen = () =>
  invokeShell(CHANNEL, 'isVisibleMultiWindow').then(
    (response) => response === true,
    () => false,
  );

/**
 * Whether others could see the app's content in the list of recent apps. The system takes the
 * picture for that list as soon as the app loses the focus.
 */
export const appSwitcherExposure = createStore(() => ({ isExposed: false }));

const setExposed = (isExposed: boolean) => appSwitcherExposure.setState({ isExposed });

export async function watchAppSwitcher(): Promise<void> {
  /** Increases with every event, so that late results of earlier checks are ignored. */
  let lastEvent = 0;
  let isActive = true;
  const onLeave = async () => {
    isActive = false;
    const event = ++lastEvent;
    setExposed(true);
    const isStillVisible = isForeground() && (await isVisibleOnSplitScreen());
    if (isStillVisible && event === lastEvent) setExposed(false);
  };
  const onReturn = () => {
    isActive = true;
    lastEvent += 1;
    setExposed(false);
  };

  document.addEventListener('visibilitychange', () =>
    isForeground() ? onReturn() : void onLeave(),
  );
  if (!isNativeShell()) return;
  try {
    const { App } = await import('@capacitor/app');
    await App.addListener('pause', onLeave);
    await App.addListener('resume', onReturn);
    await App.addListener('appStateChange', (state) =>
      state.isActive ? onReturn() : void onLeave(),
    );
    await handleShellCalls(CHANNEL, () => {
      if (!isActive) void onLeave();
    });
  } catch (error) {
    log.error(`Watching the app switcher failed: ${describeError(error)}`);
  }
}
